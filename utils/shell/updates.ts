import { isRunningInExpoGo } from 'expo';
import * as Updates from 'expo-updates';
import { NO_CACHE, updatesApi, type UpdateCheckReply } from '@/api/updates';
import { translate } from '@/i18n/lookup';
import { getStoreReviewUrl } from '@/utils/account/store-review';
import { confirm } from '@/utils/dialogs';
import { getAppChannel } from '@/utils/http/config';
import { noReply, RequestError, serverWords } from '@/utils/http/request-error';
import { stored } from '@/utils/storage/stored';
import { toDateText } from '@/utils/timetable/weeks';
import { compareAppVersion, getAppVersion } from './app-version';
import { openAndroidNativeUpdate, resumeGooglePlayImmediateUpdateIfNeeded } from './native-update';

/** A newer app, which the phone's market or a package brings. */
export interface StoreUpdate {
  storeUrl: string;
  /** A page to open when the store can't be reached. */
  fallbackUrl?: string;
  /** Empty when the server doesn't name it. */
  latestNativeVersion: string;
}

const CHECK_INTERVAL = 5 * 60_000;

/** The newer app that the server wants installed, or `null`. It fails when the server doesn't answer. */
export async function findStoreUpdate(): Promise<StoreUpdate | null> {
  const reply = await updatesApi.checkUpdate(getAppVersion());
  if (!reply || reply.success === false) {
    throw new RequestError(serverWords(reply) ?? noReply().message, { data: reply });
  }
  const outer = reply.data ?? (reply as UpdateCheckReply & { data?: UpdateCheckReply });
  const answer = outer.data ?? outer;
  const storeUrl = answer.storeUrl ?? getStoreReviewUrl() ?? '';
  if (!storeUrl || !shouldPromptNativeUpdate(answer, getAppVersion())) return null;
  return { storeUrl, fallbackUrl: answer.fallbackUrl, latestNativeVersion: versionOf(answer) };
}

const versionOf = ({ latestNativeVersion }: UpdateCheckReply) => String(latestNativeVersion ?? '').trim();

export function shouldPromptNativeUpdate(answer: UpdateCheckReply, appVersion: string): boolean {
  const latest = versionOf(answer);
  return !!answer.redirectToStore && (!latest || compareAppVersion(appVersion, latest) < 0);
}

export const promptStoreUpdate = () =>
  confirm({
    title: translate('settings.checkUpdate'),
    message: translate('settings.nativeUpdateAvailable'),
    confirmText: translate('settings.goToStore'),
  });

/** Looks for a newer version of the app's own scripts. */
export const checkForUpdateWithRetry = (tries = 3, { bypassCache = false } = {}) =>
  retry(tries, async () => {
    if (bypassCache) await askAfresh();
    return Updates.checkForUpdateAsync();
  });

export const fetchUpdateWithRetry = (tries = 3) => retry(tries, Updates.fetchUpdateAsync);

async function retry<Answer>(tries: number, attempt: () => Promise<Answer>): Promise<Answer> {
  let failure: unknown = new Error('Nothing was tried');
  for (let tried = 0; tried < tries; tried++) {
    if (tried) await new Promise((resolve) => setTimeout(resolve, Math.min(1500 * 2 ** (tried - 1), 10_000)));
    try {
      return await attempt();
    } catch (error) {
      failure = error;
    }
  }
  throw failure;
}

/** Past every cache on the way, as far as the phone lets us. */
async function askAfresh() {
  const nonce = `${Date.now()}_${Math.random().toString(36).slice(2, 10)}`;
  await Updates.setExtraParamAsync('vuq_update_check_nonce', nonce).catch(() => {});
  const channel = getAppChannel();
  try {
    // These replace all headers of the build and outlive the run: without its channel, the app would never find updates again.
    Updates.setUpdateRequestHeadersOverride({
      ...NO_CACHE,
      'X-Update-Check-Nonce': nonce,
      ...(channel && { 'expo-channel-name': channel }),
    });
  } catch {
    // A build that doesn't name these headers asks with its own.
  }
}

/** Whether the app has been restarted into this update. */
export const isRunningUpdate = (id: string) => id.toLowerCase() === Updates.updateId;

let isChecking = false;

/** At the start and whenever the student comes back. Nothing is said but that the market has a newer app, once a day. */
export async function checkForUpdates() {
  if (isRunningInExpoGo()) return;
  void resumeGooglePlayImmediateUpdateIfNeeded();
  if (isChecking) return;
  isChecking = true;
  try {
    if (!(await isCheckDue())) return;
    const isAccepted = await offerStoreUpdate().catch(() => false);
    if (!isAccepted && Updates.isEnabled) await loadUpdate();
  } catch (error) {
    console.warn('The check for updates failed:', error);
  } finally {
    isChecking = false;
  }
}

async function isCheckDue(): Promise<boolean> {
  const loaded = await stored.otaUpdateAvailable.get();
  if (loaded === '1' || (loaded && isRunningUpdate(loaded))) await stored.otaUpdateAvailable.remove();
  if ((await stored.otaJustReloaded.get()) === '1') {
    await stored.otaJustReloaded.remove();
    return false;
  }
  const now = Date.now();
  const age = now - Number((await stored.otaAutoCheckLastRunAt.get()) ?? NaN);
  // A time in the future is left by a clock that was wrong.
  if (age >= 0 && age < CHECK_INTERVAL) return false;
  await stored.otaAutoCheckLastRunAt.set(String(now));
  return true;
}

async function offerStoreUpdate(): Promise<boolean> {
  const update = await findStoreUpdate();
  if (!update) {
    await stored.otaStoreUpdate.remove();
    return false;
  }
  await stored.otaStoreUpdate.set(update);
  const today = toDateText(new Date());
  if ((await stored.otaStoreUpdatePromptDate.get()) === today) return false;
  await stored.otaStoreUpdatePromptDate.set(today);
  if (!(await promptStoreUpdate())) return false;
  void openAndroidNativeUpdate(update.storeUrl, update.fallbackUrl);
  return true;
}

/** Fetches a newer version of the scripts, which runs from the next start on. */
async function loadUpdate() {
  const found = await checkForUpdateWithRetry(3, { bypassCache: true });
  const loaded = found.isAvailable && found.manifest ? await fetchUpdateWithRetry() : undefined;
  if (loaded?.isNew && loaded.manifest) await stored.otaUpdateAvailable.set(loaded.manifest.id || '1');
  else await stored.otaUpdateAvailable.remove();
}
