import * as Updates from 'expo-updates';
import { buildSettings } from '@/utils/shell/build-settings';
import type { CipherSettings } from './cipher';

export const ENV = {
  /** The API server's origin. A browser build without one belongs to the server it came from. */
  apiBaseUrl: buildSettings.apiBaseUrl || (globalThis.location?.origin ?? ''),
  /** So long somebody waits for an answer. */
  timeout: 15_000,
};

/** After so long a page offers another try, or shows what the phone knows. A later answer is still taken. */
export const PATIENCE = 8_000;

/** Reading a timetable from a page or a picture can take minutes. */
export const LONG_WORK = 300_000;

type ServiceSetting = Exclude<Extract<keyof typeof buildSettings, `${string}Url`>, 'apiBaseUrl'>;

/**
 * Where an outside service is reached; paths are put behind it as text. A relative address lies on our own server, which
 * plays all services in development. Empty when this build has none.
 */
export function serviceAddress(setting: ServiceSetting): string {
  const address = buildSettings[setting];
  return address.startsWith('/') ? ENV.apiBaseUrl + address : address;
}

export const CRYPTO_CONFIG: CipherSettings & { signKey: string } = {
  secretKey: buildSettings.cipherKey,
  iv: buildSettings.cipherVector,
  signKey: buildSettings.signKey,
};

export const TOKEN_CONFIG = { headerKey: 'Authorization', prefix: 'Bearer' } as const;

export const ROUTE_CONFIG = { loginPath: '/login' } as const;

/** A path that holds one of these anywhere is asked without the session token. */
export const NO_TOKEN_PATHS = [
  '/api/login',
  '/api/register',
  '/api/login/email/code',
  '/api/login/email',
  '/api/login/register',
  '/api/login/apple',
  '/api/login/douyin/request',
  '/api/login/douyin',
  '/api/agreements/published',
  '/api/agreements/type',
  '/api/app-config/public',
  '/api/upgrade/checkUpdate',
  '/api/themes/active',
] as const;

/** The over-the-air update channel of this build; `null` when it has none. */
export function getAppChannel(): string | null {
  try {
    return Updates.channel || null;
  } catch {
    return null;
  }
}
