import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: '教室未定',
  nextClassText: '次: {courseName} {startTime}{roomSegment}',
  breakRest: '休憩中',
  startsAtText: '{startTime}開始{roomSegment}',
  statusAfterClass: '今日の授業は終了しました',
  afternoonClassText: '{startTime} {courseName}',
  statusBetweenSessions: '進行中の授業はありません',
  noCoursesToday: '今日は授業がありません',
  statusInClass: '授業中',
  statusBeforeClass: 'まもなく開始',
  courseEnded: '授業終了',
  scheduleActivity: '時間割ステータス',
} satisfies Texts['xiaomiSuperIsland'];
