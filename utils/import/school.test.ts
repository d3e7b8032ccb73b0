import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';
import { loadSchoolJwxtUrl } from './school';
import { createWebImport } from './web-import';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

test('a school whose systems are no list opens at its single address', async () => {
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  const data = { name: '云溪大学', educational_systems: 'none', educational_system_url: 'https://jw.example' };
  server.faults.add({ path: '/api/schools', status: 200, body: { success: true, data } });
  const screen = createWebImport('schedule');
  await loadSchoolJwxtUrl(screen);
  expect(screen.state.get().place).toMatchObject({ at: 'page', uri: 'https://jw.example' });
});
