import { convertCoursesData } from '@/utils/timetable/courses';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import { findNowNextCourse, getDayCourses, getTodayCourses, toHomeTable, type HomeTable } from './day-courses';
import { getProgressFigures } from './figures';

type Row = Parameters<typeof convertCoursesData>[0][number];

const table = (startDate: string, rows: Row[], more = {}): HomeTable =>
  toHomeTable({
    weeks: { startDate, maxWeek: 20, ...more },
    courses: convertCoursesData(rows),
    timeSlots: DEFAULT_TIME_SLOTS,
  });

const names = (courses: { courseName: string }[]) => courses.map(({ courseName }) => courseName).join(' ');

const MONDAY = '2025-09-08';

const autumn = table('2025-09-01', [
  { courseName: 'untimed', day: 1, startNode: 14 },
  { courseName: 'late', day: 1, startNode: 3, step: 2 },
  { courseName: 'early', day: 1, startNode: 1, step: 2 },
  { courseName: 'odd', day: 1, startNode: 5, type: 1 },
  { courseName: 'moved', day: 2, startNode: 5, step: 1, excludedDates: ['2025-09-09'] },
  { courseName: 'moved', day: 1, startNode: 5, startWeek: 2, endWeek: 2, specificDate: MONDAY },
]);

test('each table counts its own weeks', () => {
  const later = table('2025-09-08', [{ courseName: 'odd there', day: 1, startNode: 1, type: 1 }]);
  const over = table('2025-02-10', [{ courseName: 'last term', day: 1, startNode: 1 }]);
  expect(names(getTodayCourses([over, autumn, later], MONDAY))).toBe('early odd there late moved untimed');
  expect(names(getDayCourses([autumn], '2025-09-09'))).toBe('');
  expect(names(getDayCourses([autumn], '2025-08-25'))).toBe('');
});

test('without a start date every day has its classes, but today has none yet', () => {
  const undated = table('', [{ courseName: 'always', day: 1, startNode: 1 }]);
  expect(names(getDayCourses([undated], MONDAY))).toBe('always');
  expect(getTodayCourses([undated], MONDAY)).toEqual([]);
});

test.each([
  ['07:50', 'early', false],
  ['08:00', 'early', true],
  ['09:35', 'early', true],
  ['09:36', 'late', false],
  ['12:26', undefined, undefined],
])('at %s the class that runs or comes next is %s', (clock, name, isNow) => {
  const [hours, minutes] = clock.split(':').map(Number);
  const found = findNowNextCourse(getTodayCourses([autumn], MONDAY), hours * 60 + minutes);
  expect([found?.course.courseName, found?.isNow]).toEqual([name, isNow]);
});

const night = table('2025-09-01', [{ day: 1, ownTime: true, startTime: '23:00', endTime: '00:30' }]);

const figuresAt = (today: string, minute: number, tables: HomeTable[]) =>
  getProgressFigures({ weeks: autumn.weeks, todayCourses: getTodayCourses(tables, today), tables, today, minute })
    .map(({ value }) => value)
    .join(' ');

test.each([
  // On Monday, done by noon: two of four; in the week, the moved class counts on both its days.
  [MONDAY, 12 * 60, [autumn], '2 50% 27% 50% 40%'],
  ['2025-09-09', 23 * 60 + 59, [autumn], '2 100% 30% 100% 100%'],
  // A class that ends after midnight still runs in the day's last minute.
  [MONDAY, 23 * 60 + 59, [night], '2 100% 27% 0% 0%'],
  // The first day of a week that begins on Sunday: nothing of it is done yet.
  ['2025-09-07', 7 * 60, [table('2025-09-01', [{ day: 1 }, { day: 7 }], { weekStartsOn: 0 })], '1 29% 23% 0% 0%'],
  // A Monday before the semester: there are no classes yet that could be left.
  ['2025-08-25', 0, [autumn], '-- 0% 81% 100% 100%'],
])('the figures on %s', (today, minute, tables, figures) => expect(figuresAt(today, minute, tables)).toBe(figures));
