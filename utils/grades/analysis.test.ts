import type { GradeCourse, GradeRecord } from '@/api/grades';
import { getComposition, getTrend, placePoints } from './analysis';

const record = (id: string, gpa: number | undefined, termSortKey?: number, gpaMaximum?: number): GradeRecord => ({
  _id: id,
  term: { id },
  gpa,
  gpaMaximum,
  termSortKey,
});

test.each<[what: string, records: GradeRecord[], terms: string[], comparable: boolean, change: number | undefined]>([
  ['in the order of time', [record('b', 3.6, 2, 4), record('a', 3.2, 1, 4)], ['a', 'b'], true, 0.4],
  ['numbers in names count as numbers', [record('T10', 3, undefined, 4), record('T9', 3, undefined, 4)], ['T9', 'T10'], true, 0],
  ['two scales', [record('a', 3.2, 1, 4), record('b', 4.1, 2, 5)], ['a', 'b'], false, 0.9],
  ['an unknown scale', [record('a', 3.2, 1, 4), record('b', 3.1, 2)], ['a', 'b'], false, -0.1],
  ['a term without points', [record('a', 3.2), record('b', undefined)], ['a'], true, undefined],
])('trend: %s', (_, records, terms, comparable, change) => {
  const trend = getTrend(records, 'en-US');
  expect(trend.points.map(({ label }) => label)).toEqual(terms);
  expect(trend).toMatchObject({ comparable, change });
});

test('a fall too small to be seen isn’t one', () => {
  const { change } = getTrend([record('a', 3.204, 1, 4), record('b', 3.202, 2, 4)], 'en-US');
  expect(Object.is(change, 0)).toBe(true);
});

test.each<[values: number[], places: [x: number, y: number][]]>([
  [[2, 3, 4], [[18, 98.65], [144, 71], [270, 43.35]]],
  [[3.2, 3.6], [[18, 94.5], [270, 47.5]]],
  [[3, 3], [[18, 71], [270, 71]]],
])('places of %j', (values, places) => {
  const found = placePoints(values, 288).map(({ x, y }) => [x, Number(y.toFixed(2))]);
  expect(found).toEqual(places);
});

test('a score counts in its range of a hundred only', () => {
  const course = (value: number, maximum = 100, passed = true): GradeCourse => ({
    courseName: 'Any',
    score: { value, maximum, passed },
  });
  const courses = [course(90), course(101), course(89.9), course(60), course(45, 100, false), course(95, 5)];
  expect(getComposition([...courses, { courseName: 'Words', score: { status: 'ongoing' } }])).toEqual({
    hasPercentages: true,
    excellent: 2,
    good: 1,
    passed: 1,
    attention: 1,
    pending: 1,
  });
  expect(getComposition([course(4, 5)]).hasPercentages).toBe(false);
});
