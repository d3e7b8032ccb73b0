import { router } from 'expo-router';
import type { UserProfile } from '@/api/user';
import { translate } from '@/i18n/lookup';
import { cancelSuperIslandAsync } from '@/modules/xiaomi-push-sdk/src';
import { forgetHomeSources } from '@/utils/home/home';
import { forgetTimetables } from '@/utils/schedule-storage';
import { createStore } from '@/utils/shell/store';
import { inTurn } from '@/utils/storage/slot';
import { removePersonal, stored } from '@/utils/storage/stored';
import { getId } from '@/utils/timetable/rows';
import { needToken } from './address';
import { showErrorAlert } from './alerts';
import { ROUTE_CONFIG, TOKEN_CONFIG } from './config';
import { followOtherWindows, tellOtherWindows } from './other-windows';
import { RequestError } from './request-error';
import { endWebSessions } from './web-sessions';

/** The session that is just being ended, so that a screen's other calls don't end it again. */
let endedToken: string | undefined;

/** Whose pages still stand open, though the session has run out. Empty when the phone didn't know the student. */
let awaitedStudent: string | undefined;

const session = createStore({ changes: 0, accounts: 0 });

export interface SessionChange {
  /** The open pages hold what isn't meant for whoever uses the phone now. */
  isOtherAccount: boolean;
  /** Whom they wait for, once a session has run out. */
  awaited?: string;
  /** Who has signed in. */
  student?: string;
}

function announceChange(isOtherAccount: boolean, student?: string) {
  countChange(isOtherAccount);
  tellOtherWindows({ isOtherAccount, awaited: awaitedStudent, student });
}

function countChange(isOtherAccount: boolean) {
  const { changes, accounts } = session.get();
  session.set({ changes: changes + 1, accounts: isOtherAccount ? accounts + 1 : accounts });
}

/** Whether pages that belong to `before`, if to anybody, are not `student`'s. Somebody whom the phone doesn't know is another one. */
const isSomebodyElse = (before: string | undefined, student: string) =>
  before !== undefined && (before === '' || before !== student);

followOtherWindows(({ isOtherAccount, awaited, student }) => {
  // A window that was opened since the session ran out doesn't know for whom this one waits.
  const mayStay = !isOtherAccount && (student === undefined || !isSomebodyElse(awaitedStudent, student));
  if (mayStay) awaitedStudent = awaited;
  // On a slow line it takes a while to begin anew: until then, too, it shows and keeps nothing more of the last student.
  if (!mayStay || awaited !== undefined) {
    forgetHomeSources();
    void forgetTimetables();
  }
  countChange(!mayStay);
  return mayStay;
});

/** Another number after each signing in and out: the server may answer otherwise from then on. */
export const useSessionNumber = () => session.useValue(({ changes }) => changes);

/**
 * Another number once the open pages hold what isn't meant for whoever uses the phone now: after signing out, and when
 * another student signs in. It stays when a session has run out and the same student signs in again.
 */
export const useAccountNumber = () => session.useValue(({ accounts }) => accounts);
export const accountNumber = () => session.get().accounts;

/**
 * For work of several steps, which goes on when its page is left: what it answers with ends it, silently, once another
 * account uses the phone. The next step would be taken in that one's name.
 */
export function beginForAccount() {
  const account = accountNumber();
  return () => {
    if (accountNumber() !== account) throw new RequestError(translate('server.request.sessionExpired'), { status: 401 });
  };
}

/** `inTurn` for what is done in an account's name: work that still waits when its student signs out isn't done in the next one's. */
export function inAccountTurn<Result>(key: string, work: () => Promise<Result>): Promise<Result> {
  const ensureSameAccount = beginForAccount();
  return inTurn(key, async () => {
    ensureSameAccount();
    return work();
  });
}

export const tokenManager = {
  async getToken(): Promise<string | null> {
    try {
      return await stored.token.get();
    } catch (error) {
      console.error('The session could not be read:', error);
      return null;
    }
  },

  /** Remembers who has signed in. Answers whether they may find the open pages as they are: nobody else has begun anything there. */
  async setToken(token: string, student?: UserProfile): Promise<boolean> {
    try {
      const isSignedIn = !!(await tokenManager.getToken());
      const before = awaitedStudent ?? (isSignedIn ? await currentStudent() : undefined);
      const isOther = isSomebodyElse(before, getId(student));
      if (isOther && isSignedIn) await clearAccountLocalState(before);
      // What waits for the server waits for its own student, also through a restart.
      if ((await stored.unsent.get())?.student !== getId(student)) await stored.unsent.remove();
      // First, so that an app that is closed meanwhile knows a session's student, or neither.
      if (student) await stored.userInfo.set(student);
      await stored.token.set(token);
      endedToken = undefined;
      awaitedStudent = undefined;
      announceChange(isOther, getId(student));
      return !isOther;
    } catch (error) {
      console.error('The session could not be kept:', error);
      return false;
    }
  },

  /** Signs out on this phone. */
  removeToken: () => clearAccountLocalState(),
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

/** Everything that the next account on this phone must not find. The open pages wait for `awaited`, if for anybody. */
export async function clearAccountLocalState(awaited?: string) {
  awaitedStudent = awaited;
  endWebSessions();
  forgetHomeSources();
  const results = await Promise.allSettled([
    removePersonal(),
    forgetTimetables(),
    awaited === undefined && stored.unsent.remove(),
  ]);
  for (const result of results) {
    if (result.status === 'rejected') console.error('清除账号本地状态失败:', result.reason);
  }
  // Only now: while the session stood, its classes could have come back.
  cancelSuperIslandAsync().catch(() => {});
  announceChange(awaited === undefined);
}

/**
 * The server no longer knows the session. `sentToken` is the token that the refused call carried, `null` for a guest's:
 * when another session has begun or this one was ended since then, the answer comes too late. A call that never carries
 * one says nothing about it.
 */
export async function handleExpiredSession(sentToken?: string | null) {
  if (sentToken === undefined || (await tokenManager.getToken()) !== sentToken) return;
  if (sentToken) {
    if (endedToken === sentToken) return;
    endedToken = sentToken;
    await clearAccountLocalState(await currentStudent());
  }
  const reason = sentToken === null ? 'profile.loginFirst' : 'server.request.sessionExpired';
  showErrorAlert(translate(reason), translate('common.info'));
  signInAndReturn();
}

/** Who uses the phone, or has to sign in again. Empty when the phone doesn't know. */
export const currentStudent = async (): Promise<string> =>
  (await stored.userInfo.get().then(getId, () => '')) || (awaitedStudent ?? '');

/**
 * The server has closed, deleted or disabled the account whose session a call carried. Told once, however many calls learn of
 * it. Without a session, as when somebody signs in, it is the screen's to tell.
 */
export async function handleTerminalAccountState(message: string, sentToken?: string | null) {
  if (!sentToken || (await tokenManager.getToken()) !== sentToken || endedToken === sentToken) return;
  endedToken = sentToken;
  await clearAccountLocalState();
  showErrorAlert(message, translate('common.info'));
  goToLogin(() => router.replace(ROUTE_CONFIG.loginPath));
}

const TERMINAL_STATES = ['ACCOUNT_CLOSED', 'ACCOUNT_DELETED', 'ACCOUNT_DISABLED'];

export const isTerminalAccountState = (errorCode: string | undefined) =>
  errorCode !== undefined && TERMINAL_STATES.includes(errorCode);

/** After such a failure the student has been told, and stands on the sign-in page. */
export function isSignedOut(error: unknown): boolean {
  const { status, data } = (error as Partial<RequestError> | undefined)?.response ?? {};
  return status === 401 || (status === 403 && isTerminalAccountState(data?.errorCode));
}

/** Leads to the sign-in page, and then back to this one: what has been begun here waits. */
export const signInAndReturn = () => goToLogin(() => router.navigate(`${ROUTE_CONFIG.loginPath}?then=back`));

function goToLogin(go: () => void) {
  try {
    go();
  } catch (error) {
    console.error('The sign-in screen could not be opened:', error);
  }
}
