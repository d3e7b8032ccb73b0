import { scheduleApi } from '@/api/schedule';
import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { createOnce } from '@/utils/http/lost-answer';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { mergeTableSettings } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { findOrCreateCurrentTableId, loadTimetable } from '@/utils/timetable/loading';
import { getId } from '@/utils/timetable/rows';
import { saveSettings } from '@/utils/timetable/unsent';
import { normalizeTableList } from '@/utils/timetable/table-list';
import { loadTarget } from './own-tables';
import { beginOverwriting, offerTemplate, openPreview, overwriteLoaded, type Preview } from './preview';
import { saveImport } from './save-import';
import type { StandardImport } from './standard-import';

let server: LocalServer;
let oldTable: string;

beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

beforeEach(async () => {
  server.faults.clear();
  await tokenManager.removeToken();
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  oldTable = (await findOrCreateCurrentTableId())!;
});

const meeting = { day: 2, startNode: 3, step: 2, startWeek: 1, endWeek: 16, type: 0 as const, room: 'A101' };
const received: StandardImport = {
  courseList: [{ _id: 7, name: '植物学', teacher: '温棠' }],
  courseSchedules: [],
  schedules: [{ ...meeting, courseId: '7' }],
};
const preview = openPreview({ fullData: received, tableName: '新课表', semesterName: '2026 春' });

const shownId = async () => (await stored.currentTableId.get())!;
const tables = async () => normalizeTableList((await scheduleApi.getTables()).data, '-');
const load = async (id: string) => (await loadTimetable(id))!;

test('a new table looks like the last one, but has its own term and note', async () => {
  const times = [{ node: 1, startTime: '07:00', endTime: '07:45' }];
  const shown = { startDate: '2024-09-02', maxWeek: 12, schoolYear: '2024-2025', note: '旧备注', showTeacher: true };
  await mergeTableSettings(oldTable, { ...shown, timeNodes: times });
  expect(await saveImport(preview, 'parse')).toBe(1);

  const tableId = await shownId();
  expect(tableId).not.toBe(oldTable);
  const { scheduleConfig, courses, timeNodes } = await load(tableId);
  expect(scheduleConfig).toMatchObject({ tableName: '新课表', semester: '2026 春', startDate: '', maxWeek: 20 });
  expect(scheduleConfig).toMatchObject({ showTeacher: true, schoolYear: '' });
  expect(scheduleConfig.note).toBeUndefined();
  expect(timeNodes).toEqual(times);
  expect(courses).toEqual([expect.objectContaining({ courseName: '植物学', day: 2, startNode: 3, room: 'A101' })]);
  expect((await scheduleApi.getConfig(tableId)).data).toMatchObject({ showTeacher: true, timeNodes: times });
});

test('a hidden weekend is shown again as far as there are classes on it', async () => {
  await mergeTableSettings(oldTable, { showSat: false, showSun: false });
  const fullData = { ...received, schedules: [{ ...meeting, day: 6, courseId: '7' }] };
  await saveImport(openPreview({ fullData, tableName: '周六' }), 'parse');
  expect((await load(await shownId())).scheduleConfig).toMatchObject({ showSat: true, showSun: false });
});

async function overwrite(changes: Partial<Preview> = {}) {
  const target = await loadTarget(oldTable);
  const loaded = overwriteLoaded(beginOverwriting(preview, oldTable), oldTable, target, new Date());
  return saveImport({ ...loaded, ...changes }, 'parse');
}

test('overwriting replaces courses and term, and keeps the settings, and whatever the student wrote that the import has none for', async () => {
  await scheduleApi.updateConfig(oldTable, { courseItemHeight: 72, note: '带实验服', showTableNote: true });
  const own = { courseName: '植物学', color: '#112233', credit: 3, note: '周五小测' };
  await saved(scheduleApi.addCourse({ ...own, tableId: oldTable, teacher: '旧老师' }));
  const before = await load(oldTable);
  const count = (await tables()).length;
  await overwrite();

  const after = await load(oldTable);
  const { data } = await scheduleApi.getFullSchedule(oldTable);
  expect(data.courses).toEqual([expect.objectContaining({ ...own, teacher: '温棠' })]);
  expect(after.timeNodes).toEqual(before.timeNodes);
  expect(after.scheduleConfig).toMatchObject({
    tableName: before.scheduleConfig.tableName,
    semester: '2026 春',
    courseItemHeight: 72,
    note: '带实验服',
    showTableNote: true,
  });
  expect(await tables()).toHaveLength(count);

  const winter = [{ node: 1, startTime: '08:30', endTime: '09:15' }];
  const unread = { ...received, scheduleConfig: { note: '未安排时间：社会实践' } };
  await overwrite({ received: unread, template: { _id: 'a', name: '冬季作息', nodes: winter } });
  const note = '带实验服\n未安排时间：社会实践';
  expect(await load(oldTable)).toMatchObject({ timeNodes: winter, scheduleConfig: { note } });
  await overwrite({ received: unread });
  expect((await load(oldTable)).scheduleConfig.note).toBe(note);
});

test('a table without period times, as the app makes it for a newcomer, gets those of the import', async () => {
  oldTable = getId(await scheduleApi.createTermTable(false))!;
  const timeNodes = [{ node: 1, startTime: '14:00', endTime: '14:45' }];
  await overwrite({ received: { ...received, scheduleConfig: { timeNodes } } });
  expect((await load(oldTable)).timeNodes).toEqual(timeNodes);
});

test('a start of term that still waited for the server gives way to that of the import', async () => {
  server.faults.add({ path: '/api/schedule/tables', method: 'PUT', breakOffAfter: 0, times: 1 });
  expect(await saveSettings(oldTable, { startDate: '2026-02-02', note: '旧' })).toBe(false);
  const fields = { ...preview.fields, startDate: '2026-03-02' };
  const target = await loadTarget(oldTable);
  expect(target.table.startDate).toContain('2026-02-02');
  const known = { ...preview, fields, known: ['startDate'] as const };
  await saveImport(overwriteLoaded(beginOverwriting(known, oldTable), oldTable, target, new Date()), 'parse');
  expect((await loadTimetable(oldTable))!.scheduleConfig).toMatchObject({ startDate: '2026-03-02', note: '旧' });
});

test('an import whose answer got lost is there once, and shown', async () => {
  const before = await tables();
  server.faults.add({ path: '/api/parse/save', breakOffAfter: 1, times: 1 });
  expect(await saveImport(preview, 'parse')).toBe(1);
  const added = (await tables()).filter(({ id }) => !before.some((known) => known.id === id));
  expect(added.map(({ id }) => id)).toEqual([await shownId()]);
  expect((await load(await shownId())).courses).toHaveLength(1);

  server.faults.add({ path: '/api/parse/save', breakOffAfter: 1, times: 1 });
  expect(await overwrite()).toBe(1);
  expect((await load(oldTable)).courses).toHaveLength(1);
  server.faults.add({ path: '/api/parse/save', status: 503, times: 1 });
  await expect(overwrite()).rejects.toThrow();
});

test('an import that nobody could look for is found by the next try, which may know the school’s times by then', async () => {
  const before = await tables();
  const once = createOnce();
  server.faults.add({ path: '/api/parse/save', breakOffAfter: 1, times: 1 });
  server.faults.add({ path: '/api/schedule/tables', delay: 0, times: 1 });
  server.faults.add({ path: '/api/schedule/tables', status: 503, times: 1 });
  await expect(saveImport(preview, 'parse', once)).rejects.toThrow();
  const nodes = [{ node: 1, startTime: '08:30', endTime: '09:15' }];
  await saveImport(offerTemplate(preview, { _id: 'a', name: '冬季作息', nodes }), 'parse', once);
  expect(await tables()).toHaveLength(before.length + 1);
  expect((await load(await shownId())).timeNodes).toEqual(nodes);
});

test('a refusal tells why and leaves everything as it was', async () => {
  server.faults.add({ path: '/api/parse/save', status: 200, body: { success: false, message: '课表数量已达上限' } });
  await expect(saveImport(preview, 'parse')).rejects.toThrow('课表数量已达上限');
  expect(await stored.currentTableId.get()).toBe(oldTable);
});

test('what came from another app becomes a new table too', async () => {
  await saveImport(preview, 'thirdParty');
  expect((await load(await shownId())).courses).toEqual([expect.objectContaining({ courseName: '植物学', startNode: 3 })]);
});
