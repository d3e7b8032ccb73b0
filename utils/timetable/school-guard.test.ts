import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';
import { checkSchoolSelected } from './school-guard';

let server: LocalServer;

beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
});
afterAll(() => server.close());

test('a school chosen on another phone is taken over', async () => {
  await stored.userInfo.set({ nickname: '林', school_id: 'a', school_name: '' });
  expect(await checkSchoolSelected()).toBe(true);
  expect((await stored.userInfo.get())?.school_name).not.toBe('');

  server.faults.add({ path: '/api', status: 503 });
  expect(await checkSchoolSelected()).toBe(true);
  await stored.userInfo.set({ school_id: '', school_name: '' });
  expect(await checkSchoolSelected()).toBe(false);
  await stored.userInfo.set({ school_id: '', school_name: 'A school that was typed' });
  expect(await checkSchoolSelected()).toBe(true);
});
