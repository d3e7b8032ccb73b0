import { scheduleApi } from '@/api/schedule';
import { plannedPushes } from '@/server/pages/pushes';
import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { openPreview } from '@/utils/import/preview';
import { saveImport } from '@/utils/import/save-import';
import { stored } from '@/utils/storage/stored';
import { inOrder, orderTables, preferShown, putFirstIfFree } from '@/utils/timetable/default-table';
import { findOrCreateCurrentTableId, loadTimetable } from '@/utils/timetable/loading';
import { sendUnsent } from '@/utils/timetable/unsent';
import { DEFAULT_REMINDER_SETTINGS } from './reminder-settings';
import { loadReminders, readReminders, saveReminders, takeReminders } from './reminders';

const MONDAY = new Date('2026-10-26T07:00+08:00');

/** All that the phone tells the time with, but the date itself. */
const TIMERS = ['nextTick', 'queueMicrotask', 'setImmediate', 'clearImmediate', 'setInterval', 'clearInterval', 'setTimeout', 'clearTimeout'] as const;

let server: LocalServer;
beforeEach(async () => {
  jest.useFakeTimers({ now: MONDAY, doNotFake: [...TIMERS] });
  server = await startServer({ now: () => MONDAY });
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('lin@example.edu'));
});
afterEach(() => server.close());

const accountOf = (email: string) => server.data.accounts.find((one) => one.email === email)!;
const tablesOf = (email: string) =>
  server.data.tables.filter(({ accountId }) => accountId === accountOf(email)._id).map(({ _id }) => _id);

const CONFIG = { path: '/api/schedule/config' } as const;

test('the choices are sent as they stand, with the tables that were moved, and wait without a server', async () => {
  const [own, minor] = tablesOf('lin@example.edu');
  server.data.configs[own] = { reminderMinutes: 30 };
  const { settings, tables } = await loadReminders();
  expect(settings).toEqual({ ...DEFAULT_REMINDER_SETTINGS, reminderMinutes: 30 });
  server.faults.add({ ...CONFIG, status: 503 });
  const chosen = { ...settings, enableTomorrowReminder: true };
  expect(await saveReminders({ settings: chosen, tables }, { [minor]: true })).toBe(false);
  expect(await readReminders()).toMatchObject({ settings: chosen, tables: [{}, { isOn: true }] });

  server.faults.clear();
  await stored.currentTableId.set(minor);
  await sendUnsent();
  expect(server.data.configs).toEqual(expect.objectContaining({ [own]: chosen, [minor]: expect.objectContaining({ enablePushReminder: true }) }));
  server.data.configs[own].reminderMinutes = 5;
  expect((await loadReminders()).settings.reminderMinutes).toBe(5);
});

test('what an older version kept in a record of its own fills what the server was never told, once', async () => {
  const [own] = tablesOf('lin@example.edu');
  server.data.configs[own] = { reminderMinutes: 30 };
  await stored.reminderConfig.set({ reminderMinutes: 5, enableTomorrowReminder: true });
  expect((await loadReminders()).settings).toMatchObject({ reminderMinutes: 30, enableTomorrowReminder: true });
  expect([server.data.configs[own].enableTomorrowReminder, await stored.reminderConfig.get()]).toEqual([true, null]);
});

test('the choices follow the default table', async () => {
  const [own, minor] = tablesOf('lin@example.edu');
  server.data.configs[own] = { reminderMinutes: 30, enableTomorrowReminder: true };
  server.data.configs[minor] = { enablePushReminder: false };
  await (await takeReminders(own))(minor);
  expect(server.data.configs[minor]).toMatchObject({ reminderMinutes: 30, enableTomorrowReminder: true, enablePushReminder: true });
  // Whoever has switched off the empty table that came first, and deletes it, still hears of the other one's classes.
  server.data.configs[own] = { enablePushReminder: false };
  await (await takeReminders(own))(minor);
  expect(server.data.configs[minor].enablePushReminder).toBe(true);
});

test('a table that makes way for another default one goes on reminding', async () => {
  const lin = accountOf('lin@example.edu');
  const pushes = plannedPushes(server.data, lin, MONDAY);
  const { tables } = await loadReminders();
  await orderTables([...tables].reverse());
  expect(tablesOf(lin.email)).not.toEqual(tables.map(({ id }) => id));
  expect(plannedPushes(server.data, lin, MONDAY)).toEqual(expect.arrayContaining(pushes));
});

test('who has no table yet gets one, and without a school just the usual choices', async () => {
  const { _id } = accountOf('lin@example.edu');
  server.data.tables = server.data.tables.filter(({ accountId }) => accountId !== _id);
  expect((await loadReminders()).tables).toHaveLength(1);

  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('noor@example.edu'));
  const reminders = await loadReminders();
  expect(reminders).toMatchObject({ settings: DEFAULT_REMINDER_SETTINGS, tables: [] });
  // Saving them leads to the choice of a school first, and so to a table that carries them.
  accountOf('noor@example.edu').school_name = accountOf('lin@example.edu').school_name;
  await saveReminders(reminders, {});
  expect(server.data.configs[tablesOf('noor@example.edu')[0]]).toMatchObject(DEFAULT_REMINDER_SETTINGS);
});

const botany = openPreview({
  fullData: {
    courseList: [{ _id: 7, name: '植物学' }],
    courseSchedules: [],
    schedules: [{ courseId: '7', day: 1, startNode: 3, step: 2, startWeek: 1, endWeek: 16, type: 0 }],
  },
  tableName: '新课表',
  startDate: '2026-09-07',
});

async function addClassmatesTable() {
  const token = await tokenManager.getToken();
  await stored.token.set(server.signIn('claire@example.edu'));
  const { data: shared } = await scheduleApi.createShareCode(tablesOf('claire@example.edu')[0]);
  await stored.token.set(token!);
  const { data: added } = await scheduleApi.importByShareCode(shared.shareCode!);
  await putFirstIfFree(added.tableId!);
}

test.each([
  ['imports a timetable', () => saveImport(botany, 'parse')],
  ['adds a classmate’s', addClassmatesTable],
])('a new student, for whom Home has made an empty table, is reminded of classes and finds them on another phone once they have %s', async (_, add) => {
  const lin = accountOf('lin@example.edu');
  server.data.tables = server.data.tables.filter(({ accountId }) => accountId !== lin._id);
  const empty = (await findOrCreateCurrentTableId())!;
  await loadTimetable(empty);
  expect(plannedPushes(server.data, lin, MONDAY)).toEqual([]);
  await add();
  await inOrder(async () => {});
  const [first, ...others] = tablesOf(lin.email);
  expect(others).toEqual([empty]);
  const pushes = plannedPushes(server.data, lin, MONDAY);
  expect(pushes).not.toEqual([]);
  // Another classmate's classes ring beside nobody's own, and don't take their place.
  await addClassmatesTable();
  expect(tablesOf(lin.email)[0]).toBe(first);
  expect(plannedPushes(server.data, lin, MONDAY)).toEqual(pushes);
});

test('a new term takes the first place from one that is over, with the choices made on whatever phone', async () => {
  const lin = accountOf('lin@example.edu');
  await loadReminders();
  server.data.tables.forEach((table) => (table.startDate = '2026-02-23'));
  await scheduleApi.reorderTables(tablesOf(lin.email).reverse());
  const last = tablesOf(lin.email);
  server.data.configs[last[0]] = { reminderMinutes: 30 };
  await saveImport(botany, 'parse');
  await inOrder(async () => {});
  const [first, ...others] = tablesOf(lin.email);
  expect([others, server.data.configs[first].reminderMinutes]).toEqual([last, 30]);
});

test('the next term on the screen takes the first place once the last one is over, a classmate’s table doesn’t', async () => {
  const { email } = accountOf('lin@example.edu');
  const [own] = tablesOf(email);
  await addClassmatesTable();
  const classmates = server.data.tables.find(({ _id }) => _id === tablesOf(email).at(-1))!;
  classmates.maxWeek = 30;
  await saveImport({ ...botany, fields: { ...botany.fields, startDate: '2027-03-01' } }, 'parse');
  await inOrder(async () => {});
  const next = tablesOf(email).at(-1)!;
  const firstAfter = async (day: string, shown: string) => {
    jest.setSystemTime(new Date(`${day}T07:00+08:00`));
    await preferShown(shown);
    return tablesOf(email)[0];
  };

  expect(await firstAfter('2026-10-27', next)).toBe(own);
  expect(await firstAfter('2027-03-01', classmates._id)).toBe(own);
  server.data.tables = server.data.tables.filter((table) => table !== classmates);
  const first = server.data.tables.find(({ _id }) => _id === own)!;
  const { startDate } = first;
  // Another phone has put the next term in the place of the last one.
  first.startDate = '2027-03-01';
  expect(await firstAfter('2027-03-01', next)).toBe(own);
  first.startDate = startDate;
  await loadTimetable(own);
  expect(await firstAfter('2027-03-01', next)).toBe(next);
});

test.each(['tables', 'tables/reorder'])('whoever signs out right after an import leaves no timetables for the next student: %s', async (late) => {
  server.data.tables.forEach((table) => (table.startDate = '2026-02-23'));
  server.faults.add({ path: `/api/schedule/${late}`, times: 1, delay: 300 });
  const over = putFirstIfFree(tablesOf('lin@example.edu')[1]);
  await new Promise((resolve) => setTimeout(resolve, 100));
  await tokenManager.removeToken();
  await over;
  expect([await stored.scheduleTableList.get(), await stored.defaultTableId.get()]).toEqual([null, null]);
});

test('a term that is imported once more rings once, also after one of its tables is deleted', async () => {
  const lin = accountOf('lin@example.edu');
  const classes = () => plannedPushes(server.data, lin, MONDAY).filter(({ title }) => title === '植物学').length;
  await saveImport(botany, 'parse');
  await saveImport(botany, 'parse');
  expect(classes()).toBe(1);
  await scheduleApi.deleteTable(tablesOf(lin.email).at(-1)!);
  expect(classes()).toBe(1);
});
