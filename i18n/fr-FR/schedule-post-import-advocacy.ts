import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: 'Title',
  question: 'Question',
  recommend: 'Recommend',
  neutral: 'Neutral',
  notRecommend: 'Not recommend',
  recommendationLater: 'Recommendation later',
  neutralThanks: 'Neutral thanks',
  feedbackTitle: 'Feedback title',
  feedbackAction: 'Feedback action',
  notNow: 'Not now',
  reviewTitle: 'Review title',
  reviewMessage: 'Review message',
  reviewAction: 'Review action',
  reviewLater: 'Review later',
} satisfies Texts['schedule']['postImportAdvocacy'];
