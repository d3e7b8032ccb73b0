import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: '教室待定',
  nextClassText: '下一节 {courseName} {startTime}{roomSegment}',
  breakRest: '课间休息',
  startsAtText: '{startTime} 开始{roomSegment}',
  statusAfterClass: '今日课程已结束',
  afternoonClassText: '下午 {startTime} {courseName}',
  statusBetweenSessions: '暂无进行中的课程',
  noCoursesToday: '今天没有课程',
  statusInClass: '上课中',
  statusBeforeClass: '即将上课',
  courseEnded: '课程已结束',
  scheduleActivity: '课程实时状态',
} satisfies Texts['xiaomiSuperIsland'];
