import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: 'Morvikの使い心地はいかがですか？',
  question: 'Morvikを友だちにすすめたいと思いますか？',
  recommend: 'すすめたい',
  neutral: 'ふつう',
  notRecommend: '今はまだ',
  recommendationLater: 'あとで',
  neutralThanks: 'ご利用ありがとうございます。時間割をもっと使いやすくしていきます。',
  feedbackTitle: '率直なご意見をありがとうございます。どこが物足りなかったか、ぜひ教えてください。',
  feedbackAction: '理由を伝える',
  notNow: '今はしない',
  reviewTitle: 'Morvikを応援していただけますか？',
  reviewMessage: 'Morvikがお役に立っていたら、ストアでの評価をお願いします。',
  reviewAction: 'アプリを評価',
  reviewLater: 'あとで',
} satisfies Texts['schedule']['postImportAdvocacy'];
