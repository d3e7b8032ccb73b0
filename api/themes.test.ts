import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { readTimetable } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS } from '@/utils/timetable/display-settings';
import { findOrCreateCurrentTableId, loadTimetable } from '@/utils/timetable/loading';
import { saveSettings, sendUnsent } from '@/utils/timetable/unsent';
import { themesApi, type ThemeConfig } from './themes';

let server: LocalServer;
let tableId: string;
let now = new Date('2026-10-27T10:20+08:00');

beforeAll(async () => {
  server = await startServer({ now: () => now });
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

beforeEach(async () => {
  server.faults.clear();
  await stored.privacyConsent.set('1');
  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  tableId = (await findOrCreateCurrentTableId())!;
  await loadTimetable(tableId);
});

const skin = async (name: string) => (await themesApi.getActiveThemes()).find((one) => one.name === name)!;
const lookHere = async () => (await readTimetable(tableId))!.scheduleConfig;

test('a skin put on holds on the server, here, and after the next load; older settings that still wait don’t undo it', async () => {
  const blackboard = await skin('黑板');
  server.faults.add({ path: '/api/schedule/config', method: 'PUT', times: 1, status: 503 });
  expect(await saveSettings(tableId, { courseTextColor: '#ff0000', showTeacher: true })).toBe(false);
  // Nor do they when they can't be sent before it.
  server.faults.add({ path: '/api/schedule/config', method: 'PUT', times: 1, status: 503 });
  expect(await themesApi.applyTheme(blackboard)).toBe(true);

  const worn = { courseTextColor: '#ffffff', headerTextColor: '#ffffff', tableBackgroundColor: '#1f4037', showTeacher: true };
  expect(await lookHere()).toMatchObject(worn);
  expect((await loadTimetable(tableId))?.scheduleConfig).toMatchObject(worn);
  await sendUnsent();
  expect(server.data.configs[tableId]).toMatchObject(worn);
  expect((await skin('黑板')).downloads).toBe(blackboard.downloads! + 1);
});

test('a skin changes nothing but the look, with values that the timetable can draw, and hides no classes', async () => {
  const { tableName } = server.data.tables.find(({ _id }) => _id === tableId)!;
  const hostile = { tableName: 'Gotcha', timeNodes: [], startDate: '1999-01-01', courseItemHeight: 'tall', showRoom: false };
  const days = { showSat: false, showSun: false };
  const look = { ...hostile, ...days, tableBackgroundImage: 'javascript:alert(1)', courseTextColor: '#123456', showOtherWeekCourse: false };
  const { _id } = await skin('只看本周');
  server.faults.add({ path: `/api/themes/${_id}`, method: 'GET', times: 1, status: 200, body: { success: true, data: { _id, name: 'x', config: look } } });
  expect(await themesApi.applyTheme(_id)).toBe(true);

  const config = server.data.configs[tableId];
  // Lin has classes on Saturdays, and one that was moved to a Sunday.
  expect(config).toMatchObject({ showSat: true, showSun: true, showRoom: false, headerTextColor: '#123456', otherWeekCourseDisplayMode: 'hidden' });
  expect(Object.values(config)).not.toContain('tall');
  expect(config.tableBackgroundImage ?? '').toBe('');
  const { scheduleConfig, timeNodes } = (await loadTimetable(tableId))!;
  expect(scheduleConfig.tableName).toBe(tableName);
  expect(timeNodes.length).toBeGreaterThan(0);
});

test.each([
  ['the server is away', { status: 503 }],
  ['it refuses with a successful status', { status: 200, body: { success: false, message: '忙' } }],
])('the timetable keeps its look when %s', async (_case, fault) => {
  const before = await lookHere();
  server.faults.add({ path: '/api/schedule/config', method: 'PUT', ...fault });
  expect(await themesApi.applyTheme(await skin('纸船'))).toBe(false);
  expect(await lookHere()).toEqual(before);
});

test('a wallpaper is copied into our own storage and changes the background alone, of the table for which it was chosen', async () => {
  const { list } = await themesApi.getExternalThemes(1);
  const wallpaper = (await themesApi.getTheme(list[0]._id))!;
  const before = await lookHere();
  const isApplied = themesApi.applyTheme(wallpaper);
  await stored.currentTableId.set('another');
  expect(await isApplied).toBe(true);
  const { tableBackgroundImage, ...look } = await lookHere();
  expect(look).toMatchObject({ tableBackgroundType: 'image', courseTextColor: before.courseTextColor });
  const picture = await fetch(tableBackgroundImage!);
  expect([new URL(picture.url).pathname.split('/')[1], picture.headers.get('Content-Type')]).toEqual(['storage', 'image/webp']);
});

test('a look that a student sends in joins the store; one with foreign pictures or other settings is refused', async () => {
  const { showCurrentTimeLine: _, ...config } = DEFAULT_SCHEDULE_DISPLAY_SETTINGS;
  const submission = { name: 'Mine', description: '', previewImages: [], tags: ['a'], config };
  expect(await themesApi.submitTheme(submission)).toMatchObject({ name: 'Mine', author: '林晓' });
  expect(await skin('Mine')).toBeUndefined();
  now = new Date(now.getTime() + 61_000);
  expect((await skin('Mine')).config).toEqual(config);

  const foreign = { ...config, tableBackgroundImage: 'https://pictures.example.org/1.jpg' };
  await expect(themesApi.submitTheme({ ...submission, config: foreign })).rejects.toThrow('需要先上传');
  await expect(themesApi.submitTheme({ ...submission, config: { startDate: '' } as ThemeConfig })).rejects.toThrow('startDate');
});
