import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: 'Morvik vous convient ?',
  question: 'Recommanderiez-vous Morvik à vos camarades ?',
  recommend: 'Oui, volontiers',
  neutral: "C'est correct",
  notRecommend: 'Pas encore',
  recommendationLater: 'Plus tard',
  neutralThanks: "Merci de votre soutien. Nous continuons d'améliorer votre emploi du temps.",
  feedbackTitle: 'Merci de votre franchise. Nous aimerions savoir ce qui vous a manqué.',
  feedbackAction: 'Dire pourquoi',
  notNow: 'Pas maintenant',
  reviewTitle: 'Voulez-vous soutenir Morvik ?',
  reviewMessage: "Si Morvik vous est utile, laissez-lui une note sur la boutique d'applications.",
  reviewAction: "Noter l'application",
  reviewLater: 'Plus tard',
} satisfies Texts['schedule']['postImportAdvocacy'];
