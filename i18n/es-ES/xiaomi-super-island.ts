import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: 'Room TBD',
  nextClassText: 'Next: {courseName} at {startTime}{roomSegment}',
  breakRest: 'Break',
  startsAtText: 'Starts at {startTime}{roomSegment}',
  statusAfterClass: 'All classes finished today',
  afternoonClassText: '{courseName} at {startTime}',
  statusBetweenSessions: 'No class in progress',
  noCoursesToday: 'No classes today',
  statusInClass: 'In class',
  statusBeforeClass: 'Starting soon',
  courseEnded: 'Class ended',
  scheduleActivity: 'Schedule status',
} satisfies Texts['xiaomiSuperIsland'];
