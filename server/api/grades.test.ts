import type { GradeCourse, GradeOverview, GradeRecord, GradeResult } from '@/api/grades';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;
beforeEach(async () => {
  server = await startServer({ now: () => new Date('2026-10-27T10:20+08:00') });
});
afterEach(() => server.close());

async function ask<Data>(email: string, path: string, method = 'GET', body?: object) {
  const reply = await fetch(server.url + path, {
    method,
    headers: { Authorization: `Bearer ${server.signIn(email)}`, 'Content-Type': 'application/json' },
    body: body && JSON.stringify(body),
  });
  return (await reply.json()) as { success: boolean; data: Data; total: number; overviews: GradeOverview[]; message?: string };
}

const LIN = 'lin@example.edu';

test('a term that is imported again takes its own place; nobody else sees it', async () => {
  const [autumn, spring] = ['2025-2026学年第一学期', '2025-2026学年第二学期'];
  const result = (value: number): GradeResult => ({
    courses: [{ id: autumn, name: autumn }, { name: spring }].map((term) => ({
      courseName: 'Algebra',
      credits: 4,
      term,
      score: { value, gradePoint: value / 20, passed: true },
    })),
  });
  const save = (value: number) =>
    ask<{ selectedRecordId: string; records: GradeRecord[] }>(LIN, '/api/grades/import', 'POST', { result: result(value) });
  const first = await save(60);
  const second = await save(80);
  expect(second.data.records.map(({ _id }) => _id)).toEqual(first.data.records.map(({ _id }) => _id));

  const list = await ask<GradeRecord[]>(LIN, '/api/grades');
  expect(list.data.map(({ term, gpa }) => [term, gpa])).toEqual([
    [{ name: spring }, 4],
    [{ id: autumn, name: autumn }, 4],
  ]);
  const path = `/api/grades/${first.data.selectedRecordId}`;
  expect((await ask('mei@example.edu', path)).success).toBe(false);
  expect((await ask('mei@example.edu', path, 'DELETE')).success).toBe(false);
  expect((await ask<GradeRecord>(LIN, path)).data.result?.courses).toHaveLength(1);
});

test.each<[what: string, page: object]>([
  ['nothing at all', {}],
  ['a page without a rule', { html: '<table class="grade-list"></table>' }],
  ['a script that found nothing', { injectionResult: { terms: [] } }],
  ['a script’s odd result', { injectionResult: 'grades' }],
])('no grades in %s', async (_, page) => {
  expect(await ask(LIN, '/api/parse/grade-html', 'POST', page)).toMatchObject({ success: false, message: expect.any(String) });
});

const course = (courseName: string, value: number, credits: number | undefined, term = '2025-2026-1'): GradeCourse => ({
  courseName,
  courseCode: courseName,
  credits,
  term: { id: term },
  score: { value, gradePoint: value < 60 ? 0 : (value - 50) / 10, passed: value >= 60 },
});

async function figuresOf(...pages: GradeCourse[][]) {
  for (const courses of pages) await ask(LIN, '/api/grades/import', 'POST', { result: { courses } });
  const { overviews } = await ask(LIN, '/api/grades');
  const { averageScore, gpa, earnedCredits } = overviews[0].summaries![0];
  return [averageScore, gpa, earnedCredits];
}

test.each<[what: string, pages: GradeCourse[][], figures: number[]]>([
  // (60 + 3 × 83) / 4 and (1 + 3 × 3.3) / 4, to the last digit
  ['long courses weigh more, those without credits nothing', [[course('A', 60, 1), course('B', 83, 3), course('C', 99, 0), course('D', 99, undefined)]], [77.25, 2.725, 4]],
  ['without any credits all weigh the same', [[course('A', 60, undefined), course('B', 90, undefined)]], [75, 2.5, 0]],
  ['a course that was taken again counts once', [[course('A', 45, 4, '2024-2025-1'), course('A', 70, 4, '2024-2025-2'), course('A', 90, 4)]], [90, 4, 4]],
  ['the pages of a long list come one after another', [[course('A', 60, 2), course('B', 70, 2)], [course('C', 80, 4)], [{ ...course('B', 90, 2), courseName: 'B, in English' }]], [77.5, 2.75, 8]],
  ['a course is known again without its code', [[course('A', 60, 2), { ...course('B', 70, 2), courseCode: 'MA2' }], [{ ...course('B', 90, 2), courseCode: undefined }]], [75, 2.5, 4]],
])('%s', async (_, pages, figures) => {
  expect(await figuresOf(...pages)).toEqual(figures);
});
