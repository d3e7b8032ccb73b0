import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: '教室待定',
  nextClassText: '下一節 {courseName} {startTime}{roomSegment}',
  breakRest: '課間休息',
  startsAtText: '{startTime} 開始{roomSegment}',
  statusAfterClass: '今日課程已結束',
  afternoonClassText: '下午 {startTime} {courseName}',
  statusBetweenSessions: '暫無進行中的課程',
  noCoursesToday: '今天沒有課程',
  statusInClass: '上課中',
  statusBeforeClass: '即將上課',
  courseEnded: '課程已結束',
  scheduleActivity: '課程即時狀態',
} satisfies Texts['xiaomiSuperIsland'];
