import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: '강의실 미정',
  nextClassText: '다음: {courseName} {startTime}{roomSegment}',
  breakRest: '쉬는 시간',
  startsAtText: '{startTime} 시작{roomSegment}',
  statusAfterClass: '오늘 수업이 모두 끝났습니다',
  afternoonClassText: '{startTime} {courseName}',
  statusBetweenSessions: '진행 중인 수업 없음',
  noCoursesToday: '오늘 수업 없음',
  statusInClass: '수업 중',
  statusBeforeClass: '곧 시작',
  courseEnded: '수업 종료',
  scheduleActivity: '시간표 상태',
} satisfies Texts['xiaomiSuperIsland'];
