import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: 'Morvik, 써 보니 어떠세요?',
  question: '학우들에게 Morvik을 추천하시겠습니까?',
  recommend: '추천할래요',
  neutral: '보통이에요',
  notRecommend: '아직은 아니에요',
  recommendationLater: '나중에',
  neutralThanks: '응원해 주셔서 감사합니다. 시간표를 더 편하게 쓰실 수 있도록 계속 개선하겠습니다.',
  feedbackTitle: '솔직하게 답해 주셔서 감사합니다. 어떤 점이 아쉬웠는지 알려 주세요.',
  feedbackAction: '이유 알려 주기',
  notNow: '나중에',
  reviewTitle: 'Morvik을 응원해 주시겠습니까?',
  reviewMessage: '도움이 되었다면 스토어에 평가를 남겨 주세요.',
  reviewAction: '앱 평가하기',
  reviewLater: '나중에',
} satisfies Texts['schedule']['postImportAdvocacy'];
