import type { CourseSchedule, FullSchedule, ScheduleTable } from '@/api/schedule';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;

beforeAll(async () => {
  // A Thursday in the ninth week of the seeded terms.
  server = await startServer({ now: () => new Date(2025, 9, 30, 12) });
});
afterAll(() => server.close());

/** Requests of one signed-in student. */
function as(email: string) {
  const headers = { Authorization: `Bearer ${server.signIn(email)}`, 'Content-Type': 'application/json' };
  return async <Reply>(method: string, path: string, body?: unknown) => {
    const reply = await fetch(`${server.url}/api/schedule${path}`, { method, headers, body: JSON.stringify(body) });
    return { status: reply.status, ...((await reply.json()) as { success: boolean; data: Reply; errorCode?: string }) };
  };
}

type Student = ReturnType<typeof as>;

const fullTable = async (student: Student, id?: string) => {
  const tables = await student<ScheduleTable[]>('GET', '/tables');
  return (await student<FullSchedule>('GET', `/full?tableId=${id ?? tables.data[0]._id}`)).data;
};

test("moving one week's class leaves the weeks around it where they are", async () => {
  const lin = as('lin@example.edu');
  const { courses, schedules } = await fullTable(lin);
  const english = courses.find(({ courseName }) => courseName === '大学英语');
  const ruleOn = (day: number) => schedules.find((one) => one.courseId === english?._id && one.day === day);

  // Thursdays in odd weeks, 1 to 16.
  const move = (week: number) => lin('POST', `/schedules/${ruleOn(4)?._id}/move-week`, { applyWeek: week, day: 5, startNode: 7 });
  expect((await move(8)).status).toBe(400);
  expect((await move(9)).success).toBe(true);

  const after = (await fullTable(lin)).schedules.filter((one) => one.courseId === english?._id && one.room === '语音室 2');
  const weeks = (one: CourseSchedule) => [one.startWeek, one.endWeek, one.type, one.day, one.startNode];
  expect(after.map(weeks)).toEqual([
    [1, 7, 1, 4, 3],
    [9, 9, 0, 5, 7],
    [11, 15, 1, 4, 3],
  ]);
});

test('in a table without a start date, a class that was moved away stays away when the week before it is moved', async () => {
  const lin = as('lin@example.edu');
  const { _id: tableId } = (await lin<ScheduleTable>('POST', '/tables', { tableName: 'No start' })).data;
  const { _id: courseId } = (await lin<{ _id: string }>('POST', '/courses', { tableId, courseName: 'Pottery' })).data;
  const { _id } = (await lin<{ _id: string }>('POST', '/schedules', { tableId, courseId, day: 3 })).data;
  const dates = { originalDate: '2025-11-05', targetDate: '2025-11-07' };
  await lin('POST', '/adjustments', { sourceScheduleId: _id, ...dates });
  await lin('POST', `/schedules/${_id}/move-week`, { applyWeek: 1, day: 5, startNode: 1 });
  const { schedules, adjustments } = await fullTable(lin, tableId);
  expect(schedules.find((one) => one._id === adjustments[0].sourceScheduleId)).toMatchObject({ startWeek: 2, day: 3 });
});

test('a moved class names its course, and moving it again changes the same record', async () => {
  const lin = as('lin@example.edu');
  const { table, courses, schedules } = await fullTable(lin);
  const badminton = courses.find(({ courseName }) => courseName === '羽毛球');
  const move = {
    sourceScheduleId: schedules.find(({ courseId }) => courseId === badminton?._id)?._id,
    originalDate: '2025-10-28',
    startNode: 5,
    step: 2,
    ownTime: false,
  };
  await lin('POST', '/adjustments', { ...move, tableId: table._id, targetDate: '2025-10-29' });
  await lin('POST', '/adjustments/batch', { tableId: table._id, items: [{ ...move, targetDate: '2025-10-31' }] });

  const moved = (await fullTable(lin)).adjustments.filter((one) => one.originalDate === '2025-10-28');
  expect(moved).toEqual([expect.objectContaining({ targetDate: '2025-10-31', courseId: badminton })]);
});

test('settings merge, and a share code carries the whole table to a classmate', async () => {
  const [lin, emil] = [as('lin@example.edu'), as('emil@example.edu')];
  const mine = await fullTable(lin);
  const tableId = mine.table._id;
  await lin('PUT', '/config', { tableId, showTeacher: true });
  expect((await lin('GET', `/config?tableId=${tableId}`)).data).toMatchObject({ showTeacher: true, showLunchBreak: true });

  const { data } = await lin<{ shareCode: string }>('POST', '/share-code', { tableId });
  const imported = await emil<{ tableId: string }>('POST', '/share-code/import', { code: data.shareCode });
  const theirs = await fullTable(emil, imported.data.tableId);
  const names = ({ courses }: FullSchedule) => courses.map(({ courseName }) => courseName);
  expect(names(theirs)).toEqual(names(mine));
  expect(theirs.schedules.every(({ courseId }) => theirs.courses.some(({ _id }) => _id === courseId))).toBe(true);
  expect(theirs.adjustments).toHaveLength(mine.adjustments.length);
});

test('a course that an import brought can be changed, however long its texts are', async () => {
  const lin = as('lin@example.edu');
  const long = '课'.repeat(2000);
  const { data } = await lin<{ tableId: string }>('POST', '/import-as-new-table', {
    tableName: 'Long',
    courseList: [{ id: 1, courseName: long, teacher: long, note: long }],
    courseSchedules: [{ id: 1, day: 1, startNode: 1, step: 2, endWeek: 16, room: long }],
  });
  const { courses: [course], schedules: [rule] } = await fullTable(lin, data.tableId);
  expect(await lin('PUT', `/courses/${course._id}`, { ...course, color: '#000000' })).toMatchObject({ success: true });
  expect(await lin('PUT', `/schedules/${rule._id}`, { ...rule, day: 2 })).toMatchObject({ success: true });
});

test("nobody reaches another student's table, and one without a school makes none", async () => {
  const { table, schedules } = await fullTable(as('lin@example.edu'));
  const noor = as('noor@example.edu');
  expect((await noor('GET', `/full?tableId=${table._id}`)).status).toBe(404);
  expect((await noor('PUT', `/schedules/${schedules[0]._id}`, { day: 1 })).status).toBe(404);
  expect(await noor('POST', '/tables', { tableName: 'x' })).toMatchObject({ status: 403, errorCode: 'SCHOOL_NOT_SELECTED' });
});
