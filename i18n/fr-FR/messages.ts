import type { Texts } from '../texts';

export const messages = {
  title: 'Messages',
  systemAnnouncement: "Annonce de l'application",
  enablePushTitle: 'Activer les notifications',
  enablePushDesc: 'Ne manquez aucun rappel de cours ni aucune annonce',
  enablePushButton: 'Activer',
  markAllRead: 'Tout marquer comme lu',
  unread: 'Non lu',
  markRead: 'Marquer comme lu',
  delete: 'Supprimer',
  deleteConfirmTitle: 'Supprimer le message',
  deleteConfirmMessage: 'Supprimer ce message ? Cette action est irréversible.',
  empty: 'Aucun message',
  actionButton: 'Voir les détails',
  actionOpenFailed: "Impossible d'ouvrir ce lien",
  typeActivity: 'Activité',
  typeAnnouncement: 'Annonce',
  typeTip: 'Conseil',
  typeSchedule: 'Emploi du temps',
} satisfies Texts['messages'];
