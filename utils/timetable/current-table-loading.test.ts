import axios from 'axios';
import { startServer, type LocalServer } from '@/server/start';
import { isDialogOpen } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { catchUp, keepUp, loadScheduleFromServer } from './current-table-loading';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  server.faults.add({ path: '/api/schedule', status: 500 });
});

test('whoever asked for the timetable hears that it failed, also when the app has asked again meanwhile', async () => {
  await loadScheduleFromServer();
  expect(isDialogOpen()).toBe(false);
  await Promise.all([loadScheduleFromServer({ isAsked: true }), loadScheduleFromServer()]);
  expect(isDialogOpen()).toBe(true);
});

test('a server that is down is asked less and less often, and at once when the student comes back', async () => {
  await loadScheduleFromServer();
  let minute = 0;
  const begun = Math.ceil(performance.now());
  jest.spyOn(performance, 'now').mockImplementation(() => begun + minute * 60_000);
  const asked: number[] = [];
  const { request } = axios;
  jest.spyOn(axios, 'request').mockImplementation((call) => {
    asked.push(minute);
    return request.call(axios, call) as never;
  });
  await catchUp();
  while (minute < 8) {
    minute += 0.5;
    await keepUp();
  }
  await catchUp();
  expect(asked).toEqual([0, 0.5, 1, 2, 4, 6, 8, 8]);
});
