import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: 'Morvik用起來怎麼樣？',
  question: '你願意把Morvik推薦給同學嗎？',
  recommend: '願意推薦',
  neutral: '還好',
  notRecommend: '暫時不會',
  recommendationLater: '之後再說',
  neutralThanks: '謝謝你的支持。我們會繼續改善課表體驗。',
  feedbackTitle: '謝謝你的坦白。我們很想知道哪裡做得不夠好。',
  feedbackAction: '告訴我們原因',
  notNow: '先不要',
  reviewTitle: '願意支持一下Morvik嗎？',
  reviewMessage: '如果Morvik對你有幫助，歡迎到應用程式商店留下評分',
  reviewAction: '前往評分',
  reviewLater: '之後再說',
} satisfies Texts['schedule']['postImportAdvocacy'];
