import { router } from 'expo-router';
import { translate } from '@/i18n/lookup';
import { cancelSuperIslandAsync } from '@/modules/xiaomi-push-sdk/src';
import { forgetHomeSources } from '@/utils/home/home';
import { clearScheduleStorage } from '@/utils/schedule-storage';
import { hasDraft } from '@/utils/shell/draft';
import { createStore } from '@/utils/shell/store';
import { stored } from '@/utils/storage/stored';
import { needToken } from './address';
import { showErrorAlert } from './alerts';
import { ROUTE_CONFIG, TOKEN_CONFIG } from './config';
import type { RequestError } from './request-error';
import { clearWebCookies } from './web-cookies';

/** Set when the server has closed the account, until somebody signs in or out. */
let accountHasEnded = false;

/** The session that is just being ended, so that a screen's other calls don't end it again. */
let endedToken: string | undefined;

const session = createStore({ changes: 0 });
const announceChange = () => session.set({ changes: session.get().changes + 1 });

/** Another number after each signing in and out: what belongs to an account is then another account's. */
export const useSessionNumber = () => session.useValue(({ changes }) => changes);

export const tokenManager = {
  async getToken(): Promise<string | null> {
    try {
      return await stored.token.get();
    } catch (error) {
      console.error('The session could not be read:', error);
      return null;
    }
  },

  async setToken(token: string) {
    try {
      await stored.token.set(token);
      accountHasEnded = false;
      endedToken = undefined;
      announceChange();
    } catch (error) {
      console.error('The session could not be kept:', error);
    }
  },

  /** Signs out on this phone. */
  async removeToken() {
    await clearAccountLocalState();
    accountHasEnded = false;
  },
};

interface Authorization {
  /** `null` for a guest; absent where a call needs no session. */
  token?: string | null;
  headers: Record<string, string>;
}

export async function authorize(path: string): Promise<Authorization> {
  if (!needToken(path)) return { headers: {} };
  const token = await tokenManager.getToken();
  const { headerKey, prefix } = TOKEN_CONFIG;
  return { token, headers: token ? { [headerKey]: `${prefix} ${token}` } : {} };
}

/** Everything that the next account on this phone must not find. */
export async function clearAccountLocalState() {
  clearWebCookies();
  const results = await Promise.allSettled([
    stored.token.remove(),
    stored.userInfo.remove(),
    clearScheduleStorage(),
    forgetHomeSources(),
    stored.scheduleTableList.remove(),
    stored.exploreSchool.remove(),
    stored.reminderConfig.remove(),
    stored.lastUploadedPushToken.remove(),
    stored.lastUploadedPushTimeZone.remove(),
  ]);
  for (const result of results) {
    if (result.status === 'rejected') console.error('清除账号本地状态失败:', result.reason);
  }
  // Only now: while the session stood, its classes could have come back.
  cancelSuperIslandAsync().catch(() => {});
  announceChange();
}

/**
 * The server no longer knows the session. `sentToken` is the token that the refused call carried,
 * `null` for a guest's: when another session has begun or this one was ended since then, the answer
 * comes too late.
 */
export async function handleExpiredSession(silent: boolean, sentToken?: string | null) {
  if (sentToken !== undefined && (await tokenManager.getToken()) !== sentToken) return;
  if (sentToken) {
    if (endedToken === sentToken) return;
    endedToken = sentToken;
  }
  await clearAccountLocalState();
  const reason = sentToken === null ? 'profile.loginFirst' : 'server.request.sessionExpired';
  if (!silent) showErrorAlert(translate(reason), translate('common.info'));
  if (hasDraft()) signInAndReturn();
  else goToLogin();
}

/** The server has closed, deleted or disabled the account. Told once, however many calls learn of it. */
export async function handleTerminalAccountState(message: string, silent: boolean, sentToken?: string | null) {
  if (sentToken !== undefined) {
    const token = await tokenManager.getToken();
    if (!token || token !== sentToken) return;
  }
  if (accountHasEnded) return;
  accountHasEnded = true;
  await clearAccountLocalState();
  if (!silent && message) showErrorAlert(message, translate('common.info'));
  goToLogin();
}

const TERMINAL_STATES = ['ACCOUNT_CLOSED', 'ACCOUNT_DELETED', 'ACCOUNT_DISABLED'];

export const isTerminalAccountState = (errorCode: string | undefined) =>
  errorCode !== undefined && TERMINAL_STATES.includes(errorCode);

/** Leads to the sign-in page, and then back to where the student is: what they have begun there waits for them. */
export const signInAndReturn = () => router.navigate(`${ROUTE_CONFIG.loginPath}?then=back`);

/** The client has ended the session, and leads to the sign-in page. */
export function isSignedOut(error: unknown): boolean {
  const { status, data } = (error as RequestError).response ?? {};
  return status === 401 || (status === 403 && isTerminalAccountState(data?.errorCode));
}

function goToLogin() {
  try {
    router.replace(ROUTE_CONFIG.loginPath);
  } catch (error) {
    console.error('The sign-in screen could not be opened:', error);
  }
}
