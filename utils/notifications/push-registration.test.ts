import { startServer, type LocalServer } from '@/server/start';
import { signOut } from '@/utils/account/sign-in';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { buildSettings } from '@/utils/shell/build-settings';
import { stored } from '@/utils/storage/stored';
import { initAndSavePushToken } from './push-registration';

jest.mock('expo-router', () => ({ router: { replace: jest.fn() } }));

// A phone whose student allows notifications. Google's service gives it a new token for each one that it gives up.
let mockToken = 1;
jest.mock('expo-notifications', () => ({
  AndroidImportance: {},
  setNotificationChannelAsync: async () => null,
  getPermissionsAsync: async () => ({ status: 'granted' }),
  getDevicePushTokenAsync: async () => ({ data: `fcm-${mockToken}` }),
  unregisterForNotificationsAsync: async () => void (mockToken += 1),
}));

let server: LocalServer;
let calls = 0;

beforeAll(async () => {
  const phone = { OppoPushModule: { getCachedRegisterIdAsync: async () => 'oppo-1' } };
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules: phone }, Notification: { permission: 'granted' } });
  server = await startServer({ say: (line) => void (calls += Number(line.startsWith('PUT /api/user/push-endpoint'))) });
  ENV.apiBaseUrl = server.url;
});
afterAll(() => server.close());

const register = async (options?: { force: boolean }) => {
  const before = calls;
  await initAndSavePushToken(options);
  return calls - before;
};

test('the server is told once where it can reach a phone, and again for another account', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  expect(await register()).toBe(0);
  await stored.privacyConsent.set('1');

  server.faults.add({ path: '/api/user/push-endpoint', times: 1, status: 200, body: { success: false } });
  await register();
  expect(await stored.lastUploadedPushToken.get()).toBeNull();
  expect(await register()).toBe(1);
  expect(await register()).toBe(0);
  expect(await register({ force: true })).toBe(1);

  await tokenManager.removeToken();
  expect(await register({ force: true })).toBe(0);
  await tokenManager.setToken(server.signIn('emil@example.edu'));
  expect(await register()).toBe(1);
});

test('a phone that was signed out is out of the server’s reach, until somebody signs in, the same student too', async () => {
  buildSettings.androidDistribution = 'googlePlay';
  for (const token of ['fcm-1', 'fcm-2']) {
    await tokenManager.setToken(server.signIn('lin@example.edu'));
    expect(await register()).toBe(1);
    expect(await stored.lastUploadedPushToken.get()).toBe(token);
    await signOut();
  }
});
