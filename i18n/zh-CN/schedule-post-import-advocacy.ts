import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: 'Morvik用起来怎么样？',
  question: '你愿意把Morvik推荐给同学吗？',
  recommend: '愿意推荐',
  neutral: '感觉一般',
  notRecommend: '暂时不会',
  recommendationLater: '以后再说',
  neutralThanks: '感谢你的支持。我们会继续改进课表体验。',
  feedbackTitle: '谢谢你的坦诚。我们很想知道哪里做得不够好。',
  feedbackAction: '告诉我们原因',
  notNow: '暂不反馈',
  reviewTitle: '愿意支持一下Morvik吗？',
  reviewMessage: '如果Morvik对你有帮助，欢迎去应用商店留下评分',
  reviewAction: '去评分',
  reviewLater: '以后再说',
} satisfies Texts['schedule']['postImportAdvocacy'];
