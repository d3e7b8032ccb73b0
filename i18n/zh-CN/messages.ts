import type { Texts } from '../texts';

export const messages = {
  title: '消息',
  systemAnnouncement: '系统公告',
  enablePushTitle: '开启通知',
  enablePushDesc: '不错过课程提醒和重要公告',
  enablePushButton: '开启',
  markAllRead: '全部已读',
  unread: '未读',
  markRead: '标为已读',
  delete: '删除',
  deleteConfirmTitle: '删除消息',
  deleteConfirmMessage: '确定要删除这条消息吗？删除后无法恢复。',
  empty: '暂无消息',
  actionButton: '查看详情',
  actionOpenFailed: '无法打开此链接',
  typeActivity: '活动',
  typeAnnouncement: '公告',
  typeTip: '提示',
  typeSchedule: '课表',
} satisfies Texts['messages'];
