import type { WeekType } from '@/api/schedule';
import { convertCoursesData, type DisplayCourse } from '@/utils/timetable/courses';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import {
  computeFreeCourses,
  computeOverlapCourses,
  getFreeEdges,
  getMiddleOfWeek,
  getPartnerEquivalentWeek,
  getWeekOfDay,
  placeByClock,
} from './views';

const MONDAY = '2025-09-01';

test.each<[string, number, string, number, number, week: number, partnerWeek: number]>([
  [MONDAY, 1, '2025-09-08', 1, 18, 5, 4],
  [MONDAY, 1, '2025-09-08', 1, 18, 1, 1],
  [MONDAY, 1, '2025-09-08', 1, 18, 20, 18],
  [MONDAY, 1, '2025-09-03', 0, 20, 2, 2],
  ['2025-09-03', 1, '2025-09-08', 1, 20, 2, 1],
  [MONDAY, 1, '2025-08-25', 1, 20, 1, 2],
  [MONDAY, 0, MONDAY, 1, 20, 2, 2],
  ['', 1, '2025-09-08', 1, 20, 7, 7],
])('%s (%i) beside %s (%i, %i weeks): week %i is the partner’s week %i', (start, first, other, otherFirst, most, week, found) =>
  expect(getPartnerEquivalentWeek(week, start, first, other, otherFirst, most)).toBe(found),
);

test('the same days stay in sight however often two calendars take turns', () => {
  const mondays = { startDate: MONDAY, weekStartsOn: 1 };
  const sundays = { startDate: '2025-09-08', weekStartsOn: 0 };
  const today = new Date(2025, 9, 30);
  let week = 6;
  for (let turn = 0; turn < 4; turn++) {
    const theirs = getWeekOfDay(sundays, 18, getMiddleOfWeek(mondays, week, today), today);
    week = getWeekOfDay(mondays, 18, getMiddleOfWeek(sundays, theirs, today), today);
  }
  expect(week).toBe(6);
});

const course = (id: string, day: number, slot: number, span: number, [startWeek, endWeek]: number[], type: WeekType = 0) => ({
  ...convertCoursesData([{ id, day, slot, span }])[0],
  startWeek,
  endWeek,
  type,
});

const MINE = [course('A', 1, 0, 2, [1, 16]), course('B', 2, 2, 2, [1, 16], 2), course('C', 3, 4, 2, [1, 8])];
const THEIRS = [course('X', 1, 1, 2, [1, 16]), course('Y', 2, 3, 1, [1, 16]), course('Z', 3, 5, 1, [3, 16])];

test('classes that share an hour are listed whole and once, mine first', () => {
  const colours = (courses: DisplayCourse[]) => courses.map(({ id, color, span }) => [id, color, span]);
  expect(colours(computeOverlapCourses(MINE, THEIRS, 3, 2))).toEqual([['A', '#FF4D4F', 2], ['X', '#1677FF', 2]]);
  expect(colours(computeOverlapCourses(MINE, THEIRS, 4, 3, 'm', 'p')).map(([id]) => id).join('')).toBe('ABCXYZ');
  expect(computeOverlapCourses(MINE, [], 3, 2)).toEqual([]);

  const timed = (startTime: string, endTime: string) => ({ ...course(startTime, 4, 5, 1, [1, 16]), ownTime: true, startTime, endTime });
  expect(computeOverlapCourses([timed('13:30', '15:05')], [timed('15:25', '17:00')], 3, 2)).toEqual([]);
  expect(computeOverlapCourses([timed('13:30', '15:05')], [timed('15:00', '17:00')], 3, 2)).toHaveLength(2);
  expect(computeOverlapCourses([timed('8:05', '12:00')], [timed('10:00', '11:00')], 3, 2)).toHaveLength(2);
});

test('an hour is free when neither has a class in it', () => {
  const free = computeFreeCourses(MINE, THEIRS, 3, 2, 6);
  expect(free).toHaveLength(36);
  expect(free[0]).toMatchObject({ day: 1, slot: 3, span: 1, startWeek: 3, endWeek: 3 });
  expect(free.filter(({ day }) => day === 2).map(({ slot }) => slot)).toEqual([0, 1, 2, 4, 5]);

  // Saturday is hidden, so Friday's neighbour is Sunday.
  const edges = getFreeEdges(free, [1, 2, 3, 4, 5, 7]);
  expect(edges.get('free_2_4')).toEqual({ above: false, below: true, left: true, right: false });
  expect(edges.get('free_5_0')).toEqual({ above: false, below: true, left: true, right: true });
});

test('a class takes the hours in which it really is, whatever they are called at another school', () => {
  const rows = [
    { start: '08:30', end: '09:25' },
    { start: '09:30', end: '10:25' },
    { start: '10:40', end: '11:35' },
  ];
  const own = { ...course('own', 1, 0, 1, [1, 16]), ownTime: true, startTime: '10:30', endTime: '11:00' };
  const placed = placeByClock(
    [course('third', 1, 2, 1, [1, 16]), course('late', 1, 9, 1, [1, 16]), own],
    DEFAULT_TIME_SLOTS,
    rows,
  );
  expect(placed).toMatchObject([
    { id: 'third', slot: 1, span: 2, ownTime: true, startTime: '10:00', endTime: '10:45' },
    { id: 'own', slot: 2, span: 1 },
  ]);
  expect(placeByClock(MINE, DEFAULT_TIME_SLOTS, DEFAULT_TIME_SLOTS)).toEqual(MINE);
});
