import { chooseClass, chooseSourceDay, choosePeriods, createDayDraft } from './adjustments';
import { convertCoursesData } from './courses';

const calendar = { startDate: '2026-09-07', weekStartsOn: 1 };
const courses = convertCoursesData([
  { id: 'late', courseName: 'Physics', day: 2, startNode: 5, endWeek: 16 },
  {
    id: 'moved',
    courseName: 'History',
    day: 2,
    startNode: 1,
    room: 'Hall 9',
    adjustmentId: 'a',
    sourceScheduleId: 'source',
    originalDate: '2026-09-10',
    specificDate: '2026-09-15',
    isAdjustment: true,
  },
]);

test('from a whole day to its first class, nothing known of that class is lost', () => {
  const day = { ...createDayDraft(courses, calendar, '2026-09-15'), targetDate: '2026-09-20' };
  expect(day.items?.map(({ courseName }) => courseName)).toEqual(['History', 'Physics']);
  expect(chooseClass(day)).toMatchObject({
    mode: 'course',
    adjustmentId: 'a',
    sourceScheduleId: 'source',
    originalDate: '2026-09-10',
    targetDate: '2026-09-20',
    room: 'Hall 9',
  });
  const changed = { ...chooseClass(day), room: 'Hall 10' };
  expect(chooseClass({ ...changed, mode: 'day' })).toEqual(changed);
});

test('another day to move leaves where it goes', () => {
  const day = { ...createDayDraft(courses, calendar, '2026-09-15'), targetDate: '2026-09-20' };
  expect(chooseSourceDay(day, courses, calendar, '2026-09-16')).toMatchObject({
    sourceDate: '2026-09-16',
    targetDate: '2026-09-20',
    courseCount: 0,
  });
});

test('periods chosen in the wrong order are put right', () => {
  expect(choosePeriods(5, 3)).toEqual({ startNode: 3, step: 3 });
});
