import { startServer, type LocalServer } from '@/server/start';
import { isDialogOpen } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { loadScheduleFromServer } from './current-table-loading';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

test('whoever asked for the timetable hears that it failed, also when the app has asked again meanwhile', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  server.faults.add({ path: '/api/schedule', status: 500 });
  await loadScheduleFromServer();
  expect(isDialogOpen()).toBe(false);
  await Promise.all([loadScheduleFromServer({ isAsked: true }), loadScheduleFromServer()]);
  expect(isDialogOpen()).toBe(true);
});
