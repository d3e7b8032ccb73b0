import type { Texts } from '../texts';

export const messages = {
  title: '訊息',
  systemAnnouncement: '系統公告',
  enablePushTitle: '開啟通知',
  enablePushDesc: '不錯過上課提醒和重要公告',
  enablePushButton: '開啟',
  markAllRead: '全部已讀',
  unread: '未讀',
  markRead: '標為已讀',
  delete: '刪除',
  deleteConfirmTitle: '刪除訊息',
  deleteConfirmMessage: '確定要刪除這則訊息嗎？刪除後無法復原。',
  empty: '還沒有訊息',
  actionButton: '查看詳情',
  actionOpenFailed: '無法開啟此連結',
  typeActivity: '活動',
  typeAnnouncement: '公告',
  typeTip: '提示',
  typeSchedule: '課表',
} satisfies Texts['messages'];
