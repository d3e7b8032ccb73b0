import { getAndroidPushTokenProbePlan, getPreferredPushTokenAsync } from './push-token';

test.each([
  ['HONOR HUAWEI Magic6', 'honor'],
  ['HUAWEI P60', 'huawei'],
  ['OnePlus 12', 'oppo'],
  ['vivo iQOO 12', 'vivo'],
  ['Xiaomi POCO F6', 'xiaomi'],
  ['samsung SM-S921B', 'huawei'],
])('a %s asks %s first, and Google never', (device, first) => {
  const { providers, hasBrandMatch } = getAndroidPushTokenProbePlan('', device);
  expect(providers[0]).toBe(first);
  expect([...providers].sort()).toEqual(['honor', 'huawei', 'oppo', 'vivo', 'xiaomi']);
  expect(hasBrandMatch).toBe(!device.startsWith('samsung'));
});

test('the build of Google Play asks Google alone, on any phone', () => {
  expect(getAndroidPushTokenProbePlan('googlePlay', 'HUAWEI')).toEqual({ providers: ['fcm'], hasBrandMatch: true });
});

test('the first service with a token is taken: one that fails or keeps silent gives way to the next', async () => {
  jest.useFakeTimers();
  const phone = {
    HuaweiPushModule: { getCachedPushTokenAsync: async () => Promise.reject(new Error('no such service')) },
    XiaomiPushModule: { getCachedRegIdAsync: () => new Promise(() => {}) },
    // An earlier registration counts, whatever the service says of this phone now.
    OppoPushModule: { getCachedRegisterIdAsync: async () => 'oppo-1', isSupportedAsync: async () => false },
  };
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules: phone } });
  const token = getPreferredPushTokenAsync();
  await jest.advanceTimersByTimeAsync(3500);
  expect(await token).toEqual({ provider: 'oppo', token: 'oppo-1', channel: 'default' });
});
