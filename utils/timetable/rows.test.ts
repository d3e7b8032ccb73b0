import type { Course, CourseSchedule, ScheduleAdjustment } from '@/api/schedule';
import { getReferencedId, toCourseEntries } from './rows';
import { isCourseVisibleOnDate, type OtherWeekMode } from './visibility';

const calendar = { startDate: '2025-09-01', weekStartsOn: 1 };
const course: Course = { _id: 'c1', courseName: 'Algebra', teacher: 'Ms Lin', color: '#07C160', note: 'Bring a ruler' };
const monday: CourseSchedule = { _id: 's1', courseId: 'c1', day: 1, startNode: 3, step: 2, startWeek: 1, endWeek: 16 };
const toWednesday: ScheduleAdjustment = {
  courseId: course,
  sourceScheduleId: monday,
  originalDate: '2025-09-08',
  targetDate: '2025-09-10',
  startNode: 5,
};

test.each(['"a1"', '{ "_id": "a1" }', '{ "id": "a1" }', '{ "$oid": "a1" }', '{ "_id": { "$oid": "a1" } }'])(
  'a reference to a1 may arrive as %s',
  (reference) => expect(getReferencedId(JSON.parse(reference))).toBe('a1'),
);

test.each(['', 'T00:00:00.000Z'])('a moved class leaves its day and meets on the new one alone; its dates end in "%s"', (time) => {
  const { originalDate, targetDate } = toWednesday;
  const move = { ...toWednesday, originalDate: originalDate + time, targetDate: targetDate + time };
  const [weekly, moved] = toCourseEntries({ courses: [course], schedules: [monday], adjustments: [move] }, calendar);
  expect(weekly).toMatchObject({ id: 's1', courseName: 'Algebra', teacher: 'Ms Lin', excludedDates: ['2025-09-08'] });
  expect(moved).toMatchObject({
    id: 'adjustment_0',
    sourceScheduleId: 's1',
    courseName: 'Algebra',
    color: '#07C160',
    note: 'Bring a ruler',
    day: 3,
    startNode: 5,
    step: 1,
    startWeek: 2,
    endWeek: 2,
    isAdjustment: true,
  });
  const shownOn = (date: string, week: number) =>
    [weekly, moved].filter((entry) => isCourseVisibleOnDate(entry, date, week, 'all'));
  expect(shownOn('2025-09-08', 2)).toEqual([]);
  expect(shownOn('2025-09-10', 5)).toContain(moved);
  expect(shownOn('2025-09-15', 3)).toEqual([weekly]);
});

test('a class of a hundred million periods and weeks ends all the same', () => {
  const [endless] = toCourseEntries({ schedules: [{ ...monday, startNode: 1e8, step: 1e8, startWeek: -1e8, endWeek: 1e8 }] }, calendar);
  expect(endless).toMatchObject({ startNode: 100, step: 100, startWeek: 1, endWeek: 100 });
});

test('a class whose numbers arrive as texts meets when it should', () => {
  const texts = JSON.parse('{ "day": "3", "type": "2", "startNode": "5" }');
  const [entry] = toCourseEntries({ schedules: [{ ...monday, ...texts }] }, calendar);
  expect(entry).toMatchObject({ day: 3, type: 2, startNode: 5 });
});

test('a class moved before the semester counts as one of its first week', () => {
  const [moved] = toCourseEntries({ adjustments: [{ ...toWednesday, targetDate: '2025-08-27' }] }, calendar);
  expect(moved).toMatchObject({ startWeek: 1, endWeek: 1, specificDate: '2025-08-27' });
});

// A course of the odd weeks from 1 to 16.
test.each<[week: number, mode: OtherWeekMode, today: number | undefined, isShown: boolean]>([
  [3, 'hidden', 3, true],
  [17, 'hidden', 3, false],
  [4, 'hidden', 4, false],
  [4, false, 4, false],
  [4, 'all', 4, true],
  [4, true, 4, true],
  [4, 'unfinished', 4, true],
  [4, 'unfinished', 14, true],
  [4, 'unfinished', 15, false],
  [4, 'unfinished', undefined, true],
])('in week %i, mode %s and today in week %s: shown is %s', (week, mode, today, isShown) => {
  const odd = { startWeek: 1, endWeek: 16, type: 1 } as const;
  expect(isCourseVisibleOnDate(odd, '2025-09-22', week, mode, today)).toBe(isShown);
});
