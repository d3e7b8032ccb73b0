import { enUS } from '@/i18n/en-US';
import { buildCourseDetailEntries, getTappedCourses } from './course-detail';
import { convertCoursesData } from './courses';
import { parseTimeNodesToSlots, getDefaultTimeNodes } from './periods';

const timeSlots = parseTimeNodesToSlots(getDefaultTimeNodes());
const date = '2025-09-15';

test('a course that meets in two rooms at once is told in one entry, a longer class in its own', () => {
  const physics = { courseId: 'physics', day: 1, startNode: 1, step: 2, date };
  const courses = convertCoursesData([
    { ...physics, id: 'a', room: 'A201', teacher: 'Liu' },
    { ...physics, id: 'b', room: 'A202', teacher: 'Liu', type: 1 },
    { ...physics, id: 'c', room: 'B1', step: 3 },
    { ...physics, id: 'even', room: 'elsewhere', type: 2 },
    { ...physics, id: 'moved away', room: 'elsewhere', excludedDates: [date] },
    { ...physics, id: 'other course', courseId: 'art' },
  ]);
  const entries = buildCourseDetailEntries(courses, courses[0], 3, timeSlots, enUS);
  expect(entries).toEqual([
    {
      dayName: 'Monday',
      timeStr: '08:00 - 09:35',
      teacher: 'Liu',
      locationStr: 'A201、A202',
      duration: '2 sections',
      weekRangeStr: 'Week 1-20、Week 1-20 (Odd)',
    },
    expect.objectContaining({ locationStr: 'B1', duration: '3 sections' }),
  ]);

  const ofEvenWeeks = buildCourseDetailEntries(courses, courses[3], 3, timeSlots, enUS);
  expect(ofEvenWeeks.map(({ weekRangeStr }) => weekRangeStr)).toEqual(['Week 1-20 (Even)']);
});

test('a moved class is told in the week of its new day, also in a table that can’t tell which week that is', () => {
  const [moved] = convertCoursesData([{ day: 1, date, specificDate: date, startWeek: 1, endWeek: 1, isAdjustment: true }]);
  expect(getTappedCourses(moved, 3, [moved], 'hidden')).toEqual([moved]);
  expect(buildCourseDetailEntries([moved], moved, 3, timeSlots, enUS)[0].weekRangeStr).toBe('Week 3');
});

test('a tap offers the classes of this week, and those of other weeks only behind a grey card', () => {
  const [now, also, later] = convertCoursesData([{ id: 'now' }, { id: 'also' }, { id: 'later', startWeek: 9 }]);
  const all = [now, also, later];
  expect(getTappedCourses(now, 3, all, 'all')).toEqual([now, also]);
  expect(getTappedCourses(later, 3, all, 'all')).toEqual([later]);
});
