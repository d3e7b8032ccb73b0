import { Platform } from 'react-native';
import { userApi, type PushEndpoint } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { registerForPushNotificationsAsync } from '@/utils/notification-scheduler';
import { hasPrivacyConsentAsync } from '@/utils/shell/consent';
import { stored } from '@/utils/storage/stored';
import { getSafeNotificationsAsync } from './notifications';
import {
  ensureDefaultAndroidNotificationChannelAsync,
  getPreferredPushTokenAsync,
  type PushTokenResult,
} from './push-token';

export const toPushEndpoint = (token: PushTokenResult): PushEndpoint => ({
  ...token,
  platform: 'android',
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone || undefined,
});

let isRunning = false;

/**
 * Tells the server where it can reach this phone, when that isn't what it was told last; `force` tells it in any case.
 * A call during another one is dropped. Never fails: the next start tries again.
 */
export async function initAndSavePushToken({ force = false } = {}): Promise<void> {
  if (isRunning) return;
  isRunning = true;
  try {
    await register(force);
  } catch (error) {
    console.warn('This phone could not be registered for messages:', error);
  } finally {
    isRunning = false;
  }
}

async function register(force: boolean) {
  const session = (await hasPrivacyConsentAsync()) && (await tokenManager.getToken());
  if (!session) return;
  // A browser lets a page ask only after a press. Until it was allowed, the code for it isn't worth fetching.
  const mayAsk = force || Platform.OS !== 'web';
  if (!mayAsk && globalThis.Notification?.permission !== 'granted') return;
  await ensureDefaultAndroidNotificationChannelAsync();
  if (mayAsk && !(await registerForPushNotificationsAsync())) return;
  const token = await getPreferredPushTokenAsync();
  if (!token) return;

  const endpoint = toPushEndpoint(token);
  const timeZone = endpoint.timeZone ?? '';
  if (!force && (await isTold(endpoint.token, timeZone))) return;
  await saved(userApi.savePushEndpoint(endpoint));
  // The next account on this phone has to tell the server anew.
  if ((await tokenManager.getToken()) !== session) return;
  await stored.lastUploadedPushToken.set(endpoint.token);
  await stored.lastUploadedPushTimeZone.set(timeZone);
}

/** The server would go on reminding whoever has this phone of the last student's classes. Whoever signs in next gets a new token. */
export const giveUpPushToken = () =>
  getSafeNotificationsAsync()
    .then((service) => service?.unregisterForNotificationsAsync())
    .catch(() => {});

async function isTold(token: string, timeZone: string): Promise<boolean> {
  const slots = [stored.lastUploadedPushToken, stored.lastUploadedPushTimeZone];
  const told = await Promise.all(slots.map((slot) => slot.get())).catch(() => []);
  return told[0] === token && told[1] === timeZone;
}
