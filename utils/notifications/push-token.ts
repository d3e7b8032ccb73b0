import { brand, manufacturer, modelName } from 'expo-device';
import type { PushEndpoint } from '@/api/user';
import * as honor from '@/modules/honor-push-sdk/src';
import * as huawei from '@/modules/huawei-push-sdk/src';
import * as oppo from '@/modules/oppo-push-sdk/src';
import * as vivo from '@/modules/vivo-push-sdk/src';
import * as xiaomi from '@/modules/xiaomi-push-sdk/src';
import { registerForPushNotificationsAsync } from '@/utils/notification-scheduler';
import { buildSettings } from '@/utils/shell/build-settings';
import { stored } from '@/utils/storage/stored';
import { getSafeNotificationsAsync } from './notifications';

type Provider = PushEndpoint['provider'];
export type PushTokenResult = Pick<PushEndpoint, 'provider' | 'token' | 'channel'>;

/** The app's one notification channel. */
const CHANNEL = 'default';

export async function ensureDefaultAndroidNotificationChannelAsync(): Promise<void> {
  const service = await getSafeNotificationsAsync();
  await service?.setNotificationChannelAsync(CHANNEL, {
    name: '默认',
    importance: service.AndroidImportance.MAX,
    vibrationPattern: [0, 250, 250, 250],
    lightColor: '#1677FF',
  });
}

type GetToken = () => Promise<string | null>;

/** Never fails: a service that can't be asked has no token. */
const fromMaker =
  (isSupported: () => Promise<boolean>, getCached: GetToken, getNew: GetToken): GetToken =>
  async () => {
    try {
      return (await getCached()) || ((await isSupported()) && (await getNew())) || null;
    } catch {
      return null;
    }
  };

export const getHonorPushTokenAsync = fromMaker(honor.isSupportedAsync, honor.getCachedPushTokenAsync, honor.getPushTokenAsync);
export const getHuaweiPushTokenAsync = fromMaker(huawei.isSupportedAsync, huawei.getCachedPushTokenAsync, huawei.getPushTokenAsync);
export const getOppoPushTokenAsync = fromMaker(oppo.isSupportedAsync, oppo.getCachedRegisterIdAsync, oppo.getRegisterIdAsync);
export const getVivoPushTokenAsync = fromMaker(vivo.isSupportedAsync, vivo.getCachedRegIdAsync, vivo.getRegIdAsync);
export const getXiaomiPushTokenAsync = fromMaker(xiaomi.isSupportedAsync, xiaomi.getCachedRegIdAsync, xiaomi.getRegIdAsync);

export async function getFcmPushTokenAsync(): Promise<string | null> {
  try {
    await ensureDefaultAndroidNotificationChannelAsync();
    if (!(await registerForPushNotificationsAsync())) return null;
    const token = await (await getSafeNotificationsAsync())?.getDevicePushTokenAsync();
    return typeof token?.data === 'string' ? token.data : null;
  } catch {
    return null;
  }
}

const GET_TOKEN: Record<Provider, GetToken> = {
  fcm: getFcmPushTokenAsync,
  honor: getHonorPushTokenAsync,
  huawei: getHuaweiPushTokenAsync,
  oppo: getOppoPushTokenAsync,
  vivo: getVivoPushTokenAsync,
  xiaomi: getXiaomiPushTokenAsync,
};

/** The providers to ask on a phone, the likeliest first. The first match counts: Honor's older phones also say Huawei. */
const ORDERS: [phone: RegExp, providers: Provider[]][] = [
  [/honor/, ['honor', 'huawei', 'xiaomi', 'oppo', 'vivo']],
  [/huawei/, ['huawei', 'honor', 'xiaomi', 'oppo', 'vivo']],
  [/oppo|oneplus|realme/, ['oppo', 'xiaomi', 'huawei', 'honor', 'vivo']],
  [/vivo|iqoo/, ['vivo', 'xiaomi', 'huawei', 'honor', 'oppo']],
  [/xiaomi|redmi|poco/, ['xiaomi', 'huawei', 'honor', 'oppo', 'vivo']],
];

/** `hasBrandMatch` says that the first provider is this phone's own. */
export function getAndroidPushTokenProbePlan(
  distribution = buildSettings.androidDistribution,
  device = [brand, manufacturer, modelName].join(' '),
): { providers: Provider[]; hasBrandMatch: boolean } {
  if (distribution.toLowerCase() === 'googleplay') return { providers: ['fcm'], hasBrandMatch: true };
  const match = ORDERS.find(([phone]) => phone.test(device.toLowerCase()));
  return { providers: match?.[1] ?? ['huawei', 'xiaomi', 'honor', 'oppo', 'vivo'], hasBrandMatch: !!match };
}

/** Milliseconds that a provider has to answer: the phone's own, and any other. */
export const OWN_PROVIDER_PATIENCE = 8000;
const OTHER_PROVIDER_PATIENCE = 3500;

/** Asks one provider; null when it has no token or takes too long. */
export async function runAndroidPushTokenProbe(provider: Provider, patience: number): Promise<PushTokenResult | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<null>((resolve) => (timer = setTimeout(resolve, patience, null)));
  const token = await Promise.race([GET_TOKEN[provider](), tooLate]);
  clearTimeout(timer);
  if (!token) return null;
  return { provider, token, ...((provider === 'fcm' || provider === 'oppo') && { channel: CHANNEL }) };
}

/** Where the server can reach this phone; null when no provider has a token for it. */
export async function getPreferredPushTokenAsync(): Promise<PushTokenResult | null> {
  const { providers, hasBrandMatch } = getAndroidPushTokenProbePlan();
  for (const [index, provider] of providers.entries()) {
    const isOwn = hasBrandMatch && index === 0;
    const result = await runAndroidPushTokenProbe(provider, isOwn ? OWN_PROVIDER_PATIENCE : OTHER_PROVIDER_PATIENCE);
    if (!result) continue;
    await stored.pushTokenHasEverResolved.set('1').catch(() => {});
    return result;
  }
  return null;
}
