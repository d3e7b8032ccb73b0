import { setTimeout as wait } from 'node:timers/promises';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { startServer, type LocalServer } from '@/server/start';
import { saveThemeConfigToSchedule } from '@/utils/appearance/theme-config';
import { dismissAndroidAlert, subscribeAndroidAlertQueue, type QueuedDialog } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { readTimetable } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { loadTimetable } from './loading';
import { askForTables, keepTableList } from './table-list';
import { saveSettings, sendUnsent } from './unsent';

let server: LocalServer;
/** The one that is looked at, and another one. */
let own: string;
let minor: string;
let dialogs: readonly QueuedDialog[] = [];
subscribeAndroidAlertQueue((queue) => (dialogs = queue));

const accountOf = (email: string) => server.data.accounts.find((one) => one.email === email)!;

const signIn = (email = 'lin@example.edu') => tokenManager.setToken(server.signIn(email), { _id: accountOf(email)._id });

beforeEach(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.removeToken();
  await signIn();
  [own, minor] = server.data.tables.filter(({ accountId }) => accountId === accountOf('lin@example.edu')._id).map(({ _id }) => _id);
  await stored.currentTableId.set(own);
  await loadTimetable(own);
  readAll();
});
afterEach(() => server.close());

/** The student reads all that is told. */
const readAll = () =>
  dialogs.forEach(({ id, buttons }) => {
    dismissAndroidAlert(id);
    buttons[0].onPress?.();
  });

const CONFIG = { path: '/api/schedule/config', method: 'PUT' } as const;
const REFUSED = { status: 200, body: { success: false, message: '忙' } };
const noteOf = async (id: string) => (await readTimetable(id))?.scheduleConfig.note;

test.each([
  ['is cut', { breakOffAfter: 0 }],
  ['leads to a broken server', { status: 503 }],
])('when the line %s, what was saved of any table waits, shows, and goes out later', async (_, fault) => {
  server.faults.add({ ...CONFIG, ...fault });
  server.faults.add({ path: '/api/schedule/tables', method: 'PUT', ...fault });
  expect(await saveSettings(own, { note: 'Coat', maxWeek: 18, tableName: '大二上' })).toBe(false);
  expect(await saveSettings(minor, { enablePushReminder: true })).toBe(false);
  // Another phone changes something else meanwhile: nothing but what waits lies over that.
  Object.assign(server.data.configs[own], { note: 'older', courseItemHeight: 84 });
  expect((await loadTimetable(own))?.scheduleConfig).toMatchObject({ note: 'Coat', maxWeek: 18, courseItemHeight: 84 });
  expect((await askForTables())[0].tableName).toBe('大二上');

  server.faults.clear();
  expect(await sendUnsent()).toBe(true);
  expect(server.data.configs[own]).toMatchObject({ note: 'Coat', courseItemHeight: 84 });
  expect(server.data.tables.find(({ _id }) => _id === own)?.maxWeek).toBe(18);
  expect(server.data.configs[minor].enablePushReminder).toBe(true);
  expect(await noteOf(own)).toBe('Coat');
});

test('without a line, a phone that has no room for a note doesn’t say that it was saved there', async () => {
  server.faults.add({ ...CONFIG, breakOffAfter: 0 });
  jest.spyOn(console, 'warn').mockImplementation();
  const { setItem } = AsyncStorage;
  AsyncStorage.setItem = () => Promise.reject(new Error('database or disk is full'));
  const save = saveSettings(own, { note: 'Coat' });
  await expect(save.finally(() => (AsyncStorage.setItem = setItem))).rejects.toThrow('network');
  // It is kept as soon as there is room.
  expect(await saveSettings(own, { note: 'Coat' })).toBe(false);
});

test('what is saved while a skin is put on outlives it', async () => {
  server.faults.add({ ...CONFIG, times: 1, delay: 300 });
  const skin = saveThemeConfigToSchedule({ courseItemHeight: 70, courseItemAlpha: 0.4 }, own);
  await wait(150);
  expect(await saveSettings(own, { note: 'Coat', courseItemHeight: 84 })).toBe(true);
  expect(await skin).toBe(true);
  expect(server.data.configs[own]).toMatchObject({ note: 'Coat', courseItemHeight: 84, courseItemAlpha: 0.4 });
  expect(await noteOf(own)).toBe('Coat');
});

test('a refusal is thrown, taken back here, and holds back nothing else', async () => {
  const before = await noteOf(own);
  server.faults.add({ ...CONFIG, ...REFUSED });
  await expect(saveSettings(own, { note: '#', tableName: '大二上' })).rejects.toThrow('忙');
  expect(await noteOf(own)).toBe(before);
  expect((await readTimetable(own))?.scheduleConfig.tableName).toBe('大二上');
  expect([dialogs, await sendUnsent()]).toEqual([[], true]);
});

test.each([
  ['the server says no', REFUSED, '忙'],
  ['its timetable is gone', { status: 404, body: { success: false, message: '课表不存在' } }, 'This content no longer exists'],
])('a note that waited is told, and kept until its student has read that, when %s', async (_, refusal, reason) => {
  const before = await noteOf(own);
  server.faults.add({ ...CONFIG, status: 503, times: 1 });
  await saveSettings(own, { note: 'Coat' });
  server.faults.add({ ...CONFIG, ...refusal });
  await sendUnsent();
  await sendUnsent();
  expect(dialogs.map(({ message }) => message)).toEqual([`${reason}\n\nCoat`]);
  expect((await stored.unsent.get())?.tables[own]).toEqual({ note: 'Coat' });
  readAll();
  await expect(sendUnsent()).resolves.toBe(true);
  expect(await noteOf(own)).toBe(before);
});

test('a refused note costs nothing that waited with it, and takes no newer one with it', async () => {
  server.faults.add({ ...CONFIG, status: 503, times: 2 });
  await saveSettings(own, { note: '#', courseItemHeight: 84 });
  await saveSettings(own, { enableReminder: false });
  server.faults.add({ ...CONFIG, ...REFUSED, times: 2 });
  await sendUnsent();
  expect(server.data.configs[own]).toMatchObject({ courseItemHeight: 84, enableReminder: false });
  expect(dialogs).toHaveLength(1);
  readAll();

  server.faults.add({ ...CONFIG, ...REFUSED, delay: 100, times: 1 });
  const older = saveSettings(own, { note: '#' });
  await wait(50);
  const newer = saveSettings(own, { note: 'Coat' });
  await expect(older).rejects.toThrow('忙');
  expect([await newer, server.data.configs[own].note]).toEqual([true, 'Coat']);
});

test('a refused name costs nothing that was saved with it, and leaves the list of tables', async () => {
  const tables = await askForTables();
  await keepTableList(tables);
  server.faults.add({ path: '/api/schedule/tables', method: 'PUT', ...REFUSED, times: 2 });
  await expect(saveSettings(own, { tableName: '#', maxWeek: 18 })).rejects.toThrow('忙');
  expect((await readTimetable(own))?.scheduleConfig).toMatchObject({ tableName: tables[0].tableName, maxWeek: 18 });
  expect(await stored.scheduleTableList.get()).toEqual(tables);
});

test('a refusal costs nothing that has waited since another form was saved', async () => {
  server.faults.add({ ...CONFIG, status: 503, times: 1 });
  await saveSettings(own, { enableReminder: false });
  server.faults.add({ ...CONFIG, ...REFUSED, times: 1 });
  await expect(saveSettings(own, { classDuration: 50 })).rejects.toThrow('忙');
  expect(await sendUnsent()).toBe(true);
  expect(server.data.configs[own]).toMatchObject({ enableReminder: false });
  expect(server.data.configs[own].classDuration).not.toBe(50);
});

test('a refusal that comes after its student has left troubles nobody else', async () => {
  server.faults.add({ ...CONFIG, times: 1, status: 503 });
  await saveSettings(own, { note: '#', reminderMinutes: 5 });
  server.faults.add({ ...CONFIG, ...REFUSED, times: 1, delay: 300 });
  const sent = sendUnsent();
  await wait(100);
  await tokenManager.removeToken();
  await signIn('claire@example.edu');
  await sent;
  expect(dialogs).toEqual([]);
});

test.each([
  ['the same student signs in again', 'lin@example.edu', false, true],
  ['another student signs in', 'claire@example.edu', false, false],
  ['the student signs out by hand', 'lin@example.edu', true, false],
])('after a session has ended at a save and %s', async (_, email, signsOut, arrives) => {
  server.data.sessions = {};
  await expect(saveSettings(own, { note: 'Coat' })).rejects.toMatchObject({ response: { status: 401 } });
  if (signsOut) await tokenManager.removeToken();
  await signIn(email);
  await sendUnsent();
  expect(server.data.configs[own].note === 'Coat').toBe(arrives);
  expect((await stored.unsent.get())?.tables ?? {}).toEqual({});
});
