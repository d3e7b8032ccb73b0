import type { TimeNode } from '@/api/schedule';
import { convertCoursesData, getCourseTime } from './courses';
import { getDefaultTimeNodes, parseTimeNodesToSlots } from './periods';

const nodes = (...numbers: number[]): TimeNode[] =>
  numbers.map((node) => ({ node, startTime: '08:00', endTime: '08:45' }));

const numbersOf = (slots: { node?: number; isEmpty?: boolean }[]) =>
  slots.map(({ node, isEmpty }) => (isEmpty ? `+${node}` : `${node}`));

test.each([
  ['no courses known', nodes(2, 1), undefined, ['1', '2', '+3', '+4']],
  ['an empty table', nodes(1), [], ['1', '+2', '+3']],
  ['a gap in the numbers', nodes(1, 2, 5), [{ startNode: 4, step: 2 }], ['1', '2', '5', '+6', '+7']],
  ['courses within the periods', nodes(1, 2), [{ slot: 0, span: 2 }], ['1', '2']],
  ['no periods', [], [{ slot: 0 }], []],
])('grid rows with %s', (_, given, courses, rows) => {
  expect(numbersOf(parseTimeNodesToSlots(given, courses))).toEqual(rows);
});

test('a course shows the times of its periods, or its own', () => {
  const [evening, ownTimes, unknown] = convertCoursesData([
    { startNode: 9, step: 3 },
    { startNode: 1, ownTime: true, startTime: '07:30', endTime: '08:15' },
    { startNode: 12 },
  ]);
  const slots = parseTimeNodesToSlots(getDefaultTimeNodes(), [evening, unknown]);
  expect(slots).toHaveLength(12);
  expect([evening, ownTimes, unknown].map((course) => getCourseTime(course, slots))).toEqual([
    '15:55 - 16:40',
    '07:30 - 08:15',
    '',
  ]);
});
