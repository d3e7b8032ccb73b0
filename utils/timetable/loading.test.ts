import AsyncStorage from '@react-native-async-storage/async-storage';
import { scheduleApi } from '@/api/schedule';
import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { mergeTableSettings, readTimetable } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { findOrCreateCurrentTableId, loadTimetable } from './loading';
import { saveSettings } from './unsent';

let server: LocalServer;
let tableId: string;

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
  tableId = (await findOrCreateCurrentTableId())!;
});

const reload = async () => (await loadTimetable(tableId))!;

test('what the server showed is there without it', async () => {
  const shown = await reload();
  expect(shown.courses.find(({ courseName }) => courseName === '程序设计基础')).toMatchObject({
    teacher: '周明远',
    note: '实验课请自带笔记本电脑',
  });
  expect(shown.courses.filter(({ isAdjustment }) => isAdjustment)).toHaveLength(2);
  expect(shown.timeNodes[4]).toMatchObject({ startTime: '14:00', period: 'afternoon' });

  server.faults.add({ path: '/api', status: 500 });
  const { timestamp, ...kept } = (await stored.timetable(tableId).get())!;
  expect(kept).toEqual(JSON.parse(JSON.stringify(shown)));
  expect((await readTimetable(tableId))?.scheduleConfig.note).toBe('第 17、18 周为考试周');
});

test('class periods and a start date changed on the server win over those of an import', async () => {
  const { startDate } = (await reload()).scheduleConfig;
  const imported = [{ node: 1, startTime: '07:00', endTime: '07:45' }];
  await mergeTableSettings(tableId, { timeNodes: imported, startDate: '2020-02-17' });
  for (const shown of [await reload(), await readTimetable(tableId)]) {
    expect(shown?.timeNodes[0].startTime).toBe('08:00');
    expect(shown?.scheduleConfig.startDate).toBe(startDate);
  }
  expect((await stored.tableSettings(tableId).get())?.timeNodes?.[0].startTime).toBe('08:00');
});

test('a phone without room shows the timetable and takes changes all the same, and forgets both with the account', async () => {
  await tokenManager.removeToken();
  const { setItem } = AsyncStorage;
  jest.spyOn(console, 'warn').mockImplementation();
  AsyncStorage.setItem = () => Promise.reject(new Error('database or disk is full'));
  try {
    await tokenManager.setToken(server.signIn('lin@example.edu'));
    expect(await findOrCreateCurrentTableId()).toBe(tableId);
    expect((await reload()).courses).not.toHaveLength(0);
    expect(await saveSettings(tableId, { note: 'Full' })).toBe(true);
    expect((await readTimetable(tableId))?.scheduleConfig.note).toBe('Full');
    await tokenManager.removeToken();
    expect([await tokenManager.getToken(), await readTimetable(tableId)]).toEqual([null, null]);
  } finally {
    AsyncStorage.setItem = setItem;
    jest.restoreAllMocks();
  }
});

test('a table that is chosen while the server is asked for the usual one stays chosen', async () => {
  await stored.currentTableId.remove();
  await stored.defaultTableId.remove();
  let choose = () => {};
  server.faults.add({ path: '/api/schedule', until: new Promise<void>((chosen) => (choose = chosen)), times: 1 });
  const found = findOrCreateCurrentTableId();
  await stored.currentTableId.set('chosen');
  choose();
  expect([await found, await stored.defaultTableId.get()]).toEqual(['chosen', tableId]);
});

test('a refused list of tables makes no new table', async () => {
  const tables = () => server.data.tables.length;
  const before = tables();
  server.faults.add({ path: '/api/schedule/tables', method: 'GET', status: 200, body: { success: false, message: '忙' } });
  await expect(scheduleApi.getOrCreateDefaultTable()).rejects.toThrow('忙');
  expect(tables()).toBe(before);
});

test('whoever signs in while the first table of another new student is being made gets one of their own', async () => {
  server.faults.add({ path: '/api/schedule/tables', method: 'GET', status: 200, body: { success: true, data: [] } });
  server.faults.add({ path: '/api/schedule/tables', method: 'POST', times: 1, delay: 300 });
  await tokenManager.setToken(server.signIn('claire@example.edu'));
  const before = server.data.tables.length;
  const first = scheduleApi.getOrCreateDefaultTable().catch(() => 'told to nobody');
  await new Promise((resolve) => setTimeout(resolve, 100));
  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('mei@example.edu'));
  await scheduleApi.getOrCreateDefaultTable();
  expect([await first, server.data.tables.length]).toEqual(['told to nobody', before + 2]);
});

test('an answer from before a change never lies over it', async () => {
  await reload();
  server.faults.add({ path: '/api/schedule/full', times: 1, delay: 300 });
  const late = reload();
  await new Promise((resolve) => setTimeout(resolve, 100));
  // The server has told the old note already, and the answer is on its way.
  const old = server.data.configs[tableId].note;
  await saveSettings(tableId, { note: 'Bring the lab coat' });
  expect(old).not.toBe('Bring the lab coat');
  expect((await late).scheduleConfig.note).toBe('Bring the lab coat');
  expect((await readTimetable(tableId))?.scheduleConfig.note).toBe('Bring the lab coat');
});

test.each([
  ['refused', { status: 200, body: { success: false, message: '忙' } }, 'stays'],
  ['a page of the Wi-Fi', { status: 404, body: '<html>' }, 'stays'],
  ['gone', { status: 404, body: { success: false, message: '课表不存在' } }, 'goes'],
])('a timetable that is %s', async (_, fault, end) => {
  const shown = await reload();
  server.faults.add({ path: '/api/schedule/full', ...fault });
  if (end === 'goes') expect(await loadTimetable(tableId)).toBeNull();
  else await expect(loadTimetable(tableId)).rejects.toThrow();
  expect(await readTimetable(tableId)).toEqual(end === 'goes' ? null : expect.objectContaining({ tableId: shown.tableId }));
});

test('a table without class periods has those that an older version kept for all tables', async () => {
  delete server.data.configs[tableId].timeNodes;
  await stored.timeTableConfig.set({ timeNodes: [{ node: 1, startTime: '07:30', endTime: '08:15' }] });
  expect((await reload()).timeNodes[0].startTime).toBe('07:30');
  await stored.timeTableConfig.remove();
});

test('class periods without times, on the phone or the server, don’t reach the grid', async () => {
  server.data.configs[tableId].timeNodes = [{ node: 1 } as never];
  expect((await reload()).timeNodes[0].startTime).toBe('08:00');
  expect((await readTimetable(tableId))?.timeNodes[0].startTime).toBe('08:00');
});

test.each([{ courses: {} }, { courses: [null] }, { courses: [], timeNodes: 'none' }, [null], 'text'])(
  'a copy of another shape counts as none: %j',
  async (copy) => {
    await stored.timetable(tableId).set(copy as never);
    expect(await readTimetable(tableId)).toBeNull();
    expect((await reload()).courses).not.toHaveLength(0);
  },
);
