import type { GradeRecord, GradeResult } from '@/api/grades';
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
  return (await reply.json()) as { success: boolean; data: Data; total: number; message?: string };
}

const LIN = 'lin@example.edu';

test('a term that is imported again takes its own place; nobody else sees it', async () => {
  const result = (value: number): GradeResult => ({
    courses: ['2025-2026-1', '2025-2026-2'].map((id) => ({
      courseName: 'Algebra',
      credits: 4,
      term: { id },
      score: { value, gradePoint: value / 20, passed: true },
    })),
  });
  const save = (value: number) =>
    ask<{ selectedRecordId: string; records: GradeRecord[] }>(LIN, '/api/grades/import', 'POST', { result: result(value) });
  const first = await save(60);
  const second = await save(80);
  expect(second.data.records.map(({ _id }) => _id)).toEqual(first.data.records.map(({ _id }) => _id));

  const list = await ask<GradeRecord[]>(LIN, '/api/grades');
  expect(list.data.map(({ term, gpa }) => [term?.id, gpa])).toEqual([
    ['2025-2026-2', 4],
    ['2025-2026-1', 4],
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
