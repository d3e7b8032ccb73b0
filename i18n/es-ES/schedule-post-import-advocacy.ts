import type { Texts } from '../texts';

export const schedulePostImportAdvocacy = {
  title: '¿Qué tal te va con Morvik?',
  question: '¿Recomendarías Morvik a tus compañeros?',
  recommend: 'Sí, claro',
  neutral: 'No está mal',
  notRecommend: 'Aún no',
  recommendationLater: 'Más tarde',
  neutralThanks: 'Gracias por tu apoyo. Seguiremos mejorando tu horario.',
  feedbackTitle: 'Gracias por tu sinceridad. Nos encantaría saber qué ha fallado.',
  feedbackAction: 'Contar el motivo',
  notNow: 'Ahora no',
  reviewTitle: '¿Quieres apoyar a Morvik?',
  reviewMessage: 'Si Morvik te ayuda, déjanos una valoración en la tienda.',
  reviewAction: 'Valorar la app',
  reviewLater: 'Más tarde',
} satisfies Texts['schedule']['postImportAdvocacy'];
