import { convertCoursesData } from '@/utils/timetable/courses';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import { isInWeekRange } from '@/utils/timetable/visibility';
import { createWeeks } from './weeks';

test('a partner’s odd weeks may be my even ones: what meets is drawn, and its details tell its own weeks', () => {
  const timetable = (startDate: string, id: string, type: 0 | 1) => ({
    table: { startDate, weekStartsOn: 1, maxWeek: 16 },
    courses: convertCoursesData([{ id, courseName: id, day: 1, slot: 0, span: 2, startWeek: 1, endWeek: 16, type }]),
    timeSlots: DEFAULT_TIME_SLOTS,
  });
  const texts = { viewFree: 'Free', overlapMine: 'My classes', overlapPartner: 'Their classes' };
  const weeks = createWeeks('overlap', timetable('2025-09-01', 'mine', 0), timetable('2025-09-08', 'theirs', 1), {}, texts);
  const coursesOf = weeks.courses as (week: number) => ReturnType<typeof convertCoursesData>;

  expect(coursesOf(5)).toEqual([]);
  const drawn = coursesOf(4);
  expect(drawn.map(({ id }) => id)).toEqual(['mine', 'theirs']);
  expect(drawn.map(weeks.ownerOf!)).toEqual(['My classes', 'Their classes']);
  expect(drawn.every((course) => isInWeekRange(course, 4))).toBe(true);
  expect(weeks.describe(drawn[1])).toMatchObject({ startWeek: 1, endWeek: 16, type: 1 });
  // A page that is drawn again finds the same list.
  expect(coursesOf(4)).toBe(drawn);
});
