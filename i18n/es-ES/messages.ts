import type { Texts } from '../texts';

export const messages = {
  title: 'Mensajes',
  systemAnnouncement: 'Anuncio del sistema',
  enablePushTitle: 'Activa las notificaciones',
  enablePushDesc: 'No te pierdas ningún recordatorio de clase ni anuncio',
  enablePushButton: 'Activar',
  markAllRead: 'Marcar todo leído',
  markRead: 'Marcar leído',
  delete: 'Eliminar',
  deleteConfirmTitle: 'Eliminar mensaje',
  deleteConfirmMessage: '¿Eliminar este mensaje? No se puede deshacer.',
  empty: 'Aún no hay mensajes',
  actionButton: 'Ver detalles',
  actionOpenFailed: 'No se pudo abrir este enlace',
  typeActivity: 'Actividad',
  typeAnnouncement: 'Anuncio',
  typeTip: 'Consejo',
  typeSchedule: 'Horario',
} satisfies Texts['messages'];
