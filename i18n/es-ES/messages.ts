import type { Texts } from '../texts';

export const messages = {
  title: 'Mensajes',
  systemAnnouncement: 'Aviso del sistema',
  enablePushTitle: 'Activa las notificaciones',
  enablePushDesc: 'No te pierdas ningún recordatorio de clase ni aviso importante',
  enablePushButton: 'Activar',
  markAllRead: 'Marcar todo leído',
  unread: 'No leído',
  markRead: 'Marcar leído',
  delete: 'Eliminar',
  deleteConfirmTitle: 'Eliminar mensaje',
  deleteConfirmMessage: '¿Eliminar este mensaje? No se puede deshacer.',
  empty: 'Aún no hay mensajes',
  actionButton: 'Ver detalles',
  actionOpenFailed: 'No se ha podido abrir este enlace',
  typeActivity: 'Actividad',
  typeAnnouncement: 'Aviso',
  typeTip: 'Consejo',
  typeSchedule: 'Horario',
} satisfies Texts['messages'];
