import { startServer, type LocalServer } from '@/server/start';
import { endpointsOf } from '@/server/api/notifications';
import { ENV } from './http/config';
import { tokenManager } from './http/request';
import { setLiveActivityEnabled } from './notifications/live-activity-setting';
import type { LiveTable } from './notifications/live-course-state';
import { stored } from './storage/stored';
import { convertCoursesData } from './timetable/courses';
import { getWeekday1To7, toDateText } from './timetable/weeks';
import {
  cancelLocalXiaomiSuperIsland,
  refreshScheduleXiaomiSuperIsland,
  retryPendingXiaomiSuperIslandOptOut,
  startScheduleXiaomiSuperIsland,
  stopXiaomiSuperIsland,
} from './xiaomi-super-island';

/** What the phone's island said, one after another; a dash where it went away. */
let island: string[] = [];
const phone = {
  isSuperIslandSupportedAsync: async () => true,
  getFocusProtocolVersionAsync: async () => 3,
  hasFocusPermissionAsync: async () => true,
  getCachedRegIdAsync: async () => 'mi-1',
  showSuperIslandAsync: async (content: string) => island.push(JSON.parse(content).title) > 0,
  cancelSuperIslandAsync: async () => island.push('-') > 0,
};

/** Its one class is on now. */
function tableWith(courseName: string): LiveTable {
  const times = { ownTime: true, startTime: '08:00', endTime: '09:40' };
  const courses = convertCoursesData([{ courseName, day: getWeekday1To7(new Date()), ...times }]);
  return { tableId: courseName, courses, timeSlots: [], startDate: toDateText(new Date()) };
}

const MORNING = new Date('2026-10-26T09:00+01:00');

/** All that the phone tells the time with, but the date itself. */
const TIMERS = ['nextTick', 'queueMicrotask', 'setImmediate', 'clearImmediate', 'setInterval', 'clearInterval', 'setTimeout', 'clearTimeout'] as const;

let server: LocalServer;
/** The table for which the server keeps the island up to date; null when it doesn't. */
const serverFollows = () => {
  const lin = server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const { metadata } = endpointsOf(server.data, lin).find(({ token }) => token === 'mi-1') ?? {};
  return metadata?.xiaomiSuperIslandEnabled ? metadata.xiaomiSuperIslandTableId : null;
};

beforeAll(async () => {
  jest.useFakeTimers({ now: MORNING, doNotFake: [...TIMERS] });
  jest.spyOn(console, 'log').mockImplementation();
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules: { XiaomiPushModule: phone } } });
  server = await startServer();
  ENV.apiBaseUrl = server.url;
});
beforeEach(async () => {
  server.faults.clear();
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  await setLiveActivityEnabled(true);
  await cancelLocalXiaomiSuperIsland();
  island = [];
});
afterAll(async () => {
  await cancelLocalXiaomiSuperIsland();
  await server.close();
});

test('tables that come right after each other make one showing, and the newest wins; so it does later', async () => {
  const starts = ['Algebra', 'History'].map((name) => startScheduleXiaomiSuperIsland(tableWith(name)));
  expect(await Promise.all(starts)).toEqual([true, true]);
  expect(island).toEqual(['History']);
  expect(serverFollows()).toBe('History');

  const running = startScheduleXiaomiSuperIsland(tableWith('Physics'));
  await new Promise((resolve) => setTimeout(resolve, 205));
  await Promise.all([running, startScheduleXiaomiSuperIsland(tableWith('Law'))]);
  expect(island.at(-1)).toBe('Law');
  expect(serverFollows()).toBe('Law');

  await Promise.all(['Music', 'Art'].map((name) => refreshScheduleXiaomiSuperIsland(tableWith(name))));
  expect(island.at(-1)).toBe('Art');
  expect(serverFollows()).toBe('Art');
});

test('switched off right after a start, it stays off, also for the server', async () => {
  const start = startScheduleXiaomiSuperIsland(tableWith('Algebra'));
  expect(await stopXiaomiSuperIsland()).toBe(true);
  await start;
  expect(island.at(-1)).toBe('-');
  expect(serverFollows()).toBeNull();
});

test('a server that refuses ends the start; one that is out of reach only when the student has just switched it on', async () => {
  server.faults.add({ path: '/api/user/push-endpoint', status: 200, body: { success: false, message: 'no' } });
  expect(await startScheduleXiaomiSuperIsland(tableWith('Algebra'))).toBe(false);
  expect(island).toEqual(['Algebra', '-']);

  server.faults.clear();
  server.faults.add({ path: '/api/user/push-endpoint', status: 503 });
  expect(await startScheduleXiaomiSuperIsland(tableWith('History'))).toBe(true);
  expect(island.at(-1)).toBe('History');
  await expect(startScheduleXiaomiSuperIsland(tableWith('Physics'), true)).rejects.toThrow(/network/);
  expect(island.at(-1)).toBe('-');
});

test('what the server could not be told is owed until somebody is signed in again', async () => {
  await startScheduleXiaomiSuperIsland(tableWith('Algebra'));
  server.faults.add({ path: '/api/user/push-endpoint', status: 503 });
  expect(await stopXiaomiSuperIsland()).toBe(false);
  expect(serverFollows()).toBe('Algebra');
  server.faults.clear();

  const session = (await tokenManager.getToken())!;
  await stored.token.remove();
  expect(await retryPendingXiaomiSuperIslandOptOut()).toBe(false);
  await stored.token.set(session);
  expect(await retryPendingXiaomiSuperIslandOptOut()).toBe(true);
  expect(serverFollows()).toBeNull();
  expect(await stored.superIslandOptOutPending.get()).toBeNull();
});

test('a guest and a student who has it off see nothing', async () => {
  await setLiveActivityEnabled(false);
  expect(await startScheduleXiaomiSuperIsland(tableWith('Algebra'))).toBe(false);
  await setLiveActivityEnabled(true);
  await stored.token.remove();
  expect(await startScheduleXiaomiSuperIsland(tableWith('Algebra'), true)).toBe(false);
  expect(island).toEqual([]);
});
