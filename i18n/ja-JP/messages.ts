import type { Texts } from '../texts';

export const messages = {
  title: 'メッセージ',
  systemAnnouncement: 'システムからのお知らせ',
  enablePushTitle: '通知をオンにする',
  enablePushDesc: '授業のリマインダーやお知らせを逃さず受け取れます',
  enablePushButton: 'オンにする',
  markAllRead: 'すべて既読にする',
  unread: '未読',
  markRead: '既読にする',
  delete: '削除',
  deleteConfirmTitle: 'メッセージを削除',
  deleteConfirmMessage: 'このメッセージを削除しますか？この操作は取り消せません。',
  empty: 'メッセージはまだありません',
  actionButton: '詳細を見る',
  actionOpenFailed: 'このリンクを開けませんでした',
  typeActivity: 'アクティビティ',
  typeAnnouncement: 'お知らせ',
  typeTip: 'ヒント',
  typeSchedule: '時間割',
} satisfies Texts['messages'];
