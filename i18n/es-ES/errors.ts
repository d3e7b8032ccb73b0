import type { Texts } from '../texts';

export const errors = {
  networkError: 'No se ha podido conectar a la red',
  serverError: 'Error del servidor. Inténtalo más tarde.',
  timeout: 'La solicitud ha tardado demasiado. Inténtalo de nuevo.',
  unauthorized: 'Tu sesión se ha cerrado. Inicia sesión de nuevo.',
  forbidden: 'No tienes permiso para hacer esto',
  notFound: 'Este contenido ya no existe',
  unknown: 'Error desconocido',
  schoolNotSelected: 'Primero elige una universidad',
  schoolNotSelectedDesc: 'Las horas de clase y la forma de importar el horario dependen de tu universidad.',
  goToSelectSchool: 'Elegir',
  uploadNotStarted: 'No se ha podido iniciar la subida. Inténtalo más tarde.',
  uploadRefused: 'No se ha podido subir ({status}): {reason}',
} satisfies Texts['errors'];
