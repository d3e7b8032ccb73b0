import { convertCoursesData, type DisplayCourse } from '@/utils/timetable/courses';
import { computeLiveActivityState, getTodayCourses, timeToMinutes } from './live-course-state';

/** A Thursday, in the third week of a semester that began on September 1. */
const at = (clock: string, day = '2025-09-18') => new Date(`${day}T${clock}`);
const startDate = '2025-09-01';

const meeting = (courseName: string, startTime: string, endTime: string, more: Partial<DisplayCourse> = {}) =>
  convertCoursesData([{ courseName, startTime, endTime, ownTime: true, day: 4, room: `${courseName} hall`, ...more }])[0];

const noTimes = [{ start: '', end: '' }];

test('a student can read the day off it', () => {
  const courses = [
    meeting('Physics', '14:00', '15:40'),
    meeting('Algebra', '08:00', '09:40'),
    meeting('History', '10:00', '11:50'),
  ];
  const day = [
    ['07:19', 'before_start_window', 'Algebra', 'Algebra', 0, '2 of 2'],
    ['07:20', 'before_class', 'Algebra', 'Algebra', 0, '2 of 2'],
    ['07:50', 'before_class', 'Algebra', 'Algebra', 0.75, '2 of 2'],
    ['08:00', 'in_class', 'Algebra', 'History', 0, '2 of 2'],
    ['08:50', 'in_class', 'Algebra', 'History', 0.5, '2 of 2'],
    ['09:45', 'break', 'Algebra', 'History', 0.25, '1 of 2'],
    ['10:00', 'in_class', 'History', '', 0, '1 of 2'],
    ['11:50', 'between_sessions', '', 'Physics', 0, '1 of 1'],
    ['13:20', 'before_class', 'Physics', 'Physics', 0, '1 of 1'],
    ['15:39', 'in_class', 'Physics', '', 0.99, '1 of 1'],
    ['15:40', 'after_class', '', '', 1, '0 of 1'],
    ['23:59', 'after_class', '', '', 1, '0 of 1'],
  ];
  const seen = day.map(([clock]) => {
    const state = computeLiveActivityState({ courses, timeSlots: noTimes, startDate }, at(String(clock)));
    const { status, currentCourseName, nextCourseName, progress, remainingCount, totalCount } = state;
    return [clock, status, currentCourseName, nextCourseName, progress, `${remainingCount} of ${totalCount}`];
  });
  expect(seen).toEqual(day);
});

test.each([
  ['without a start date', undefined, '2025-09-18', 0],
  ['before the semester', startDate, '2025-08-28', 0],
  ['after it', startDate, '2026-01-22', 20],
  ['on a day without classes', startDate, '2025-09-21', 3],
])('there is no class %s', (_, start, day, currentWeek) => {
  const table = { courses: [meeting('Algebra', '08:00', '09:40')], timeSlots: noTimes, startDate: start };
  expect(computeLiveActivityState(table, at('08:30', day))).toMatchObject({ status: 'no_class', currentWeek, totalCount: 0 });
});

test.each([
  ['a long enough gap after a class that ends by 14:00', ['12:00', '14:00'], ['14:30', '16:00'], undefined, true],
  ['a class that ends later', ['12:00', '14:01'], ['14:40', '16:00'], undefined, false],
  ['a short gap', ['10:00', '11:20'], ['11:49', '13:00'], undefined, false],
  ['no gap, but the rows say so', ['10:00', '12:00'], ['12:00', '14:00'], ['morning', 'evening'], true],
  ['a long gap, but the rows say otherwise', ['11:00', '12:00'], ['13:00', '14:00'], ['afternoon', 'evening'], false],
] as const)('lunch: %s', (_, [start, end], [laterStart, laterEnd], periods, isLunch) => {
  const courses = [meeting('A', '', '', { slot: 0 }), meeting('B', '', '', { slot: 1 })];
  const timeSlots = [
    { start, end, period: periods?.[0] },
    { start: laterStart, end: laterEnd, period: periods?.[1] },
  ];
  const { totalCount } = computeLiveActivityState({ courses, timeSlots, startDate }, at(start));
  expect(totalCount).toBe(isLunch ? 1 : 2);
});

test('a class late in the evening hides none before it, though it stands in the first period', () => {
  const courses = [meeting('Physics', '', '', { slot: 1 }), meeting('Choir', '20:00', '21:30', { slot: 0 })];
  const timeSlots = [
    { start: '08:00', end: '08:45', period: 'morning' as const },
    { start: '14:00', end: '15:40', period: 'afternoon' as const },
  ];
  const state = computeLiveActivityState({ courses, timeSlots, startDate }, at('14:30'));
  expect(state).toMatchObject({ status: 'in_class', currentCourseName: 'Physics', nextCourseName: 'Choir' });
});

test('a long class goes on after a shorter one beside it', () => {
  const courses = [meeting('Lab', '08:00', '12:00'), meeting('Seminar', '09:00', '10:00'), meeting('Physics', '14:00', '15:40')];
  const state = computeLiveActivityState({ courses, timeSlots: noTimes, startDate }, at('11:00'));
  expect(state).toMatchObject({ status: 'in_class', currentCourseName: 'Lab' });
});

test('only what meets today counts, once for each time, until the last row with times', () => {
  const rows = [
    { start: '08:00', end: '08:45' },
    { start: '08:55', end: '09:40' },
    { start: '', end: '' },
  ];
  const byRows = { ownTime: false, slot: 1, span: 2 };
  const courses = [
    meeting('Even weeks', '13:00', '14:00', { type: 2 }),
    meeting('Moved away', '14:00', '15:00', { excludedDates: ['2025-09-18'] }),
    meeting('Moved elsewhere', '15:00', '16:00', { specificDate: '2025-09-25' }),
    meeting('Unreadable', '25:00', '26:00'),
    meeting('By rows', '', '', byRows),
    meeting('At the same time', '08:55', '09:40'),
    meeting('Moved here', '07:00', '08:00', { specificDate: '2025-09-18' }),
  ];
  const today = getTodayCourses(courses, rows, 3, at('12:00'));
  expect(today.map(({ course, startTime, endTime }) => [course.courseName, startTime, endTime])).toEqual([
    ['Moved here', '07:00', '08:00'],
    ['By rows', '08:55', '09:40'],
  ]);
});

test('clock texts', () => {
  expect([' 7:05', '7:5', '23:59'].map(timeToMinutes)).toEqual([425, 425, 1439]);
  expect(['', '8', '24:00', '08:60', '08:00:00', 'a:b'].map(timeToMinutes)).toEqual(Array(6).fill(NaN));
});
