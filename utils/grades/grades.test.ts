import type { GradeCourse, GradeScore, GradeSummary } from '@/api/grades';
import { translate } from '@/i18n/lookup';
import {
  describeCourse,
  getSummaryMetrics,
  headlineOf,
  isAttentionCourse,
  isPendingCourse,
  listCourses,
  statusOf,
  textOfScore,
  textOfValue,
  type CourseQuery,
} from './grades';

test.each<[what: string, summary: GradeSummary | undefined, figures: string[]]>([
  [
    'in their order, rounded',
    { averageScore: 82.456, gpa: 3.4, gpaMaximum: 4, rankings: [{ scope: 'class', rank: 5, total: 40 }] },
    ['Average Score 82.5', 'GPA 3.40 / 4', 'Class Rank 5 / 40'],
  ],
  ['zero is a figure', { gpa: 0, earnedCredits: 0, failedCourseCount: 0 }, ['GPA 0.00', 'Credits Earned 0.0', 'Failed Courses 0']],
  ['a single rank stands in for an empty list', { rankings: [], ranking: { rank: 3 } }, ['Rank 3']],
  ['a list of ranks wins', { rankings: [{ scope: 'club', rank: 1, total: 9 }], ranking: { rank: 3 } }, ['Rank 1 / 9']],
  ['nothing to tell', undefined, []],
])('figures of a summary: %s', (_, summary, figures) => {
  const metrics = getSummaryMetrics(summary, translate, 'en-US');
  expect(metrics.map(({ label, value, of }) => `${label} ${value}${of ? ` / ${of}` : ''}`)).toEqual(figures);
});

test('a course has one credit or several', () => {
  const about = [1, 2.5].map((credits) => describeCourse({ courseName: '', credits }, translate, 'en-US'));
  expect(about).toEqual(['1 credit', '2.5 credits']);
});

test('the term’s own summary comes before the year’s', () => {
  expect(headlineOf({ summaries: [{ scope: 'year' }, { scope: 'term', gpa: 3 }] })?.gpa).toBe(3);
  expect(headlineOf({ summaries: [{ scope: 'year', gpa: 2 }] })?.gpa).toBe(2);
});

test.each<[score: GradeScore | undefined, badge: string | undefined, group: 'attention' | 'pending' | undefined]>([
  [{ status: 'absent' }, 'Absent', 'attention'],
  [{ value: 45, passed: false }, 'Not Passed', 'attention'],
  [{ status: 'toString', passed: false }, 'Not Passed', 'attention'],
  [{ status: 'ongoing' }, 'In Progress', 'pending'],
  [{ status: 'withdrawn' }, 'Withdrawn', undefined],
  [{ value: 90, passed: true }, undefined, undefined],
  [undefined, undefined, undefined],
])('%j', (score, badge, group) => {
  const course = { courseName: 'Any', score };
  const status = statusOf(score);
  expect(status && translate(status.text)).toBe(badge);
  expect({ attention: isAttentionCourse(course), pending: isPendingCourse(course) }).toEqual({
    attention: group === 'attention',
    pending: group === 'pending',
  });
});

const COURSES: GradeCourse[] = [
  { courseName: 'Physics', courseCode: 'PH1', score: { value: 71 } },
  { courseName: 'Badminton', score: { grade: 'A' } },
  { courseName: 'algebra', courseCode: 'MA2', score: { value: 0, passed: false } },
  { courseName: 'Élan', score: undefined },
  { courseName: 'Chemistry', score: { value: 90 } },
];

test.each<[query: Partial<CourseQuery>, names: string[]]>([
  [{}, ['Physics', 'Badminton', 'algebra', 'Élan', 'Chemistry']],
  [{ search: ' ph1 ' }, ['Physics']],
  [{ search: 'ÉL' }, ['Élan']],
  [{ filter: 'attention' }, ['algebra']],
  [{ sort: 'score' }, ['Chemistry', 'Physics', 'algebra', 'Badminton', 'Élan']],
  [{ sort: 'name' }, ['algebra', 'Badminton', 'Chemistry', 'Élan', 'Physics']],
])('courses for %j', (query, names) => {
  const found = listCourses(COURSES, { search: '', filter: 'all', sort: 'default', language: 'en-US', ...query });
  expect(found.map(({ courseName }) => courseName)).toEqual(names);
});

test('what a school writes stays; numbers lose their endless rest', () => {
  expect(textOfScore({ value: 0, grade: 'F' }, 'en-US')).toBe('0');
  expect(textOfScore({ grade: 'A-', raw: '91' }, 'en-US')).toBe('A-');
  expect(textOfValue({ raw: ' ', value: 86.5, kind: 'percentage' }, 'en-US')).toBe('86.5%');
  expect(textOfValue({ value: 20 / 3 }, 'fr-FR')).toBe('6,67');
  expect(textOfValue({}, 'en-US')).toBe('--');
});
