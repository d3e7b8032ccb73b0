import type { Texts } from '../texts';

export const messages = {
  title: 'Title',
  systemAnnouncement: 'System Announcement',
  enablePushTitle: 'Enable push title',
  enablePushDesc: 'Enable push desc',
  enablePushButton: 'Enable push button',
  markAllRead: 'Mark all read',
  markRead: 'Mark read',
  delete: 'Delete',
  deleteConfirmTitle: 'Delete confirm title',
  deleteConfirmMessage: 'Delete confirm message',
  empty: 'Empty',
  actionButton: 'Action button',
  actionOpenFailed: 'Action open failed',
  typeActivity: 'Activity',
  typeAnnouncement: 'Announcement',
  typeTip: 'Tip',
  typeSchedule: 'Schedule',
} satisfies Texts['messages'];
