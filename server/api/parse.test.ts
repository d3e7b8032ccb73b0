import { LESSONS } from '../outside/practice-school/lessons';
import { readAnyTable, readByRule } from '../reading/timetable';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;

beforeAll(async () => {
  server = await startServer({ pace: 0, now: () => new Date(2025, 9, 30, 12) });
});
afterAll(() => server.close());

/** The practice school's page as the app sends it: without scripts and needless white space. */
async function practicePage(kind: string, shown = 'now') {
  const page = await fetch(`${server.url}/practice-school/${kind}/timetable-table?shown=${shown}`, {
    headers: { Cookie: 'practice_school=in' },
  });
  return (await page.text()).replace(/<(style|script)[^]*?<\/\1>/g, '').replace(/\s+/g, ' ');
}

const inOrder = (lessons: object[]) => lessons.map((one) => JSON.stringify(Object.entries(one).sort())).sort();

test.each([
  ['the rule reads its grid', 'html', readByRule],
  ['the lenient reader reads the same grid', 'html', readAnyTable],
  ['the lenient reader reads a list', 'bare', readAnyTable],
])('%s without losing a class', async (_, kind, read) => {
  const reading = read(await practicePage(kind));
  expect(inOrder(reading.meetings)).toEqual(inOrder(LESSONS));
  expect(reading).toMatchObject({ semester: '2025-2026学年第一学期', startDate: '2025-09-01', maxWeek: 18 });
});

test('the lenient reader finds its way through an unknown school in English', () => {
  const { meetings, unread } = readAnyTable(`
    <table><tr><th></th><th>Mon</th><th>Tue</th><th>Wed</th><th>Thu</th><th>Fri</th></tr>
      <tr><td>1</td><td rowspan="2">Algebra<br>Room 12<br>Dr Hale</td><td></td><td></td><td></td><td></td></tr>
      <tr><td>2</td><td></td><td>Botany<br>weeks 2,4-8 (even)</td><td></td><td></td></tr></table>
    <table><tr><td>Course</td><td>Time</td></tr><tr><td>Thesis</td><td>by arrangement</td></tr></table>`);
  expect(meetings).toEqual([
    expect.objectContaining({ courseName: 'Algebra', room: 'Room 12', teacher: 'Dr Hale', day: 1, startNode: 1, step: 2 }),
    expect.objectContaining({ courseName: 'Botany', day: 3, startNode: 2, startWeek: 2, endWeek: 2, type: 2 }),
    expect.objectContaining({ courseName: 'Botany', startWeek: 4, endWeek: 8, type: 2 }),
  ]);
  expect(unread).toEqual(['Thesis']);
});

async function post(path: string, body: object) {
  const headers = { Authorization: `Bearer ${server.signIn('lin@example.edu')}`, 'Content-Type': 'application/json' };
  return fetch(server.url + path, { method: 'POST', headers, body: JSON.stringify(body) });
}

/** The events of a streamed parse, by name and data. */
async function parsed(body: object) {
  const text = await (await post('/api/parse/course-html', body)).text();
  return text
    .split('\n\n')
    .filter(Boolean)
    .map((frame) => {
      const [, event, data] = /^event: (.*)\ndata: (.*)$/.exec(frame) ?? [];
      return { event, data: JSON.parse(data) };
    });
}

test('a page is read in steps, and what comes out is saved as a table', async () => {
  const features = await fetch(`${server.url}/api/parse-rules/features`, {
    headers: { Authorization: `Bearer ${server.signIn('lin@example.edu')}` },
  });
  const [{ _id: rule, feature_codes: codes }] = (await features.json()).data;
  const html = await practicePage('html');
  expect(codes.every((code: string) => html.includes(code))).toBe(true);

  const events = await parsed({ html, feature_parse_rule_id: rule });
  expect(events.slice(0, 2).map(({ event }) => event)).toEqual(['start', 'progress']);
  expect(events.findLast(({ event }) => event === 'partial_result')?.data.courses).toHaveLength(9);
  const { event, data: reply } = events[events.length - 1];
  expect(event).toBe('complete');

  const saved = await (await post('/api/parse/save', { courseData: reply.data, tableName: '导入', mode: 'create' })).json();
  expect(saved.data.coursesCount).toBe(9);
  const inTable = ({ tableId }: { tableId: string }) => tableId === saved.data.tableId;
  expect(server.data.rules.filter(inTable)).toHaveLength(LESSONS.length);
  expect(server.data.configs[saved.data.tableId]).toMatchObject({ note: '未安排时间：社会实践' });
});

test.each([
  ['a page without a table', '<p>欢迎</p>', 'COURSE_HTML_DATA_EMPTY'],
  ['a school without a rule', '<table></table>', 'HTML_PARSE_FAILED'],
])('%s ends in a reason that the app knows', async (_, html, errorCode) => {
  const { school_id } = server.data.accounts[0];
  const events = await parsed({ html, school_id });
  expect(events[events.length - 1]).toMatchObject({ event: 'error', data: { errorCode } });
});
