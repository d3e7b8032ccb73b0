import type { Texts } from '../texts';

export const messages = {
  title: '메시지',
  systemAnnouncement: '시스템 공지',
  enablePushTitle: '알림 켜기',
  enablePushDesc: '수업 알림과 공지를 놓치지 마세요',
  enablePushButton: '켜기',
  markAllRead: '모두 읽음',
  unread: '읽지 않음',
  markRead: '읽음 표시',
  delete: '삭제',
  deleteConfirmTitle: '메시지 삭제',
  deleteConfirmMessage: '이 메시지를 삭제하시겠습니까? 삭제하면 되돌릴 수 없습니다.',
  empty: '아직 메시지가 없습니다',
  actionButton: '자세히 보기',
  actionOpenFailed: '이 링크를 열 수 없습니다',
  typeActivity: '이벤트',
  typeAnnouncement: '공지',
  typeTip: '팁',
  typeSchedule: '시간표',
} satisfies Texts['messages'];
