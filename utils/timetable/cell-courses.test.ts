import { getCourseLayoutData } from './cell-courses';
import { convertCoursesData } from './courses';
import { getWeekDaysFromStartDate } from './weeks';

const weekDays = getWeekDaysFromStartDate(new Date(2025, 8, 1));
const otherWeek = { startWeek: 2, endWeek: 2 };

test.each([
  ['two of this week and one of another', 0, { id: 'long', totalCount: 2, shouldShowBadge: true }],
  ['a card that began above', 1, undefined],
  ['other weeks alone', 4, { id: 'other', totalCount: 0, shouldShowBadge: false }],
])('a cell with %s', (_, slot, shown) => {
  const courses = convertCoursesData([
    { id: 'short' },
    { id: 'long', step: 2 },
    { id: 'hidden', step: 3, ...otherWeek },
    { id: 'other', startNode: 5, ...otherWeek },
  ]);
  const cell = { date: '2025-09-01', slot, week: 1, mode: 'all' } as const;
  const [layout] = getCourseLayoutData(courses, weekDays, cell);
  expect(layout && { id: layout.course.id, totalCount: layout.totalCount, shouldShowBadge: layout.shouldShowBadge }).toEqual(shown);
});
