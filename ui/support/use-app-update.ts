import { isRunningInExpoGo } from 'expo';
import { useNavigation } from 'expo-router';
import { isEnabled, reloadAsync } from 'expo-updates';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { Alert, confirm } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { compareAppVersion, getAppVersion } from '@/utils/shell/app-version';
import { SHORTCUT_DONE } from '@/utils/shell/links';
import { openAndroidNativeUpdate } from '@/utils/shell/native-update';
import { openOutside } from '@/utils/shell/open-outside';
import {
  checkForUpdateWithRetry,
  fetchUpdateWithRetry,
  findStoreUpdate,
  isRunningUpdate,
  promptStoreUpdate,
  type StoreUpdate,
} from '@/utils/shell/updates';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';
import { stored } from '@/utils/storage/stored';

type Step =
  | { at: 'resting' }
  | { at: 'checking' }
  /** `percent` is absent where nobody tells it. */
  | { at: 'downloading'; percent?: number };

const RESTING: Step = { at: 'resting' };

/** The check for updates that a student starts, and what comes of it. */
export function useAppUpdate() {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const [step, setStep] = useState<Step>(RESTING);
  const [busy, whileBusy] = useBusy();
  const found = useLoad(() => stored.otaUpdateAvailable.get());

  /** Who has left the page in the meantime isn't bothered. */
  const say = (message: string) => {
    if (navigation.isFocused()) Alert.alert(t('settings.checkUpdate'), message);
  };

  async function install({ storeUrl, fallbackUrl }: StoreUpdate) {
    const show = (progress: number) => {
      const percent = Math.round(Math.min(Math.max(progress, 0), 1) * 100);
      setStep((last) => (last.at === 'downloading' && last.percent === percent ? last : { at: 'downloading', percent }));
    };
    show(0);
    await openAndroidNativeUpdate(storeUrl, fallbackUrl, show);
  }

  async function restartIntoUpdate() {
    setStep({ at: 'downloading' });
    const { isNew, manifest } = await fetchUpdateWithRetry();
    if (!isNew || !manifest) throw new Error(t('settings.updateNoApplicableVersion'));
    await stored.otaUpdateAvailable.set(manifest.id || '1');
    // Who has gone on may be writing something. The update then runs from the next start on.
    if (!navigation.isFocused()) return;
    // The newer scripts follow the last link or launcher action anew: from here on that is one that leads nowhere.
    await openOutside(SHORTCUT_DONE);
    await stored.otaJustReloaded.set('1');
    try {
      await reloadAsync();
    } catch (error) {
      await stored.otaJustReloaded.remove().catch(() => {});
      throw error;
    }
  }

  async function runManualUpdateCheck() {
    if (isRunningInExpoGo()) return say(t('settings.updateDevMode'));
    setStep({ at: 'checking' });
    const update = await findStoreUpdate();
    if (update && navigation.isFocused()) {
      if (await promptStoreUpdate()) return install(update);
    }
    const scripts = isEnabled ? await checkForUpdateWithRetry(3, { bypassCache: true }) : undefined;
    if (!scripts?.isAvailable || !scripts.manifest) {
      if (scripts) await stored.otaUpdateAvailable.remove();
      // Whoever has just declined a newer version doesn't have the latest one.
      if (!update) say(t('settings.currentLatest'));
      return;
    }
    await stored.otaUpdateAvailable.set(scripts.manifest.id || '1');
    setStep(RESTING);
    if (!navigation.isFocused()) return;
    const question = { title: t('settings.checkUpdate'), message: t('settings.updateAvailable') };
    if (await confirm(question)) await restartIntoUpdate();
  }

  const run = (work: () => Promise<unknown>) =>
    whileBusy(async () => {
      try {
        await work();
      } catch (error) {
        say(t('settings.updateError', { message: getRequestErrorMessage(error, t('errors.unknown')) }));
      }
      setStep(RESTING);
      found.reload();
    });

  /** A newer app that the automatic check has come upon is offered here once more. */
  const offerPendingUpdate = useEffectEvent(async () => {
    const update = parseStoredNativeUpdate(await stored.otaStoreUpdate.get());
    await stored.otaStoreUpdate.remove();
    if (update && navigation.isFocused() && (await promptStoreUpdate())) await run(() => install(update));
  });
  useEffect(() => {
    offerPendingUpdate().catch((error) => console.warn('The stored update could not be read:', error));
  }, []);

  const percent = step.at === 'downloading' && step.percent !== undefined ? ` ${step.percent}%` : '';
  const words = {
    resting: '',
    checking: t('settings.updateChecking'),
    downloading: t('settings.updateDownloading') + percent,
  };

  return {
    busy,
    /** What it is doing; empty while it rests. */
    progress: words[step.at],
    /** An update is found or loaded, and doesn't run yet. */
    isWaiting: !!found.data && !isRunningUpdate(found.data),
    check: () => run(runManualUpdateCheck),
  };
}

/** Nothing when the app has been updated since, or when the record can't be used. */
function parseStoredNativeUpdate(update: Partial<StoreUpdate> | null): StoreUpdate | null {
  const { storeUrl, fallbackUrl, latestNativeVersion: latest } = update ?? {};
  if (typeof storeUrl !== 'string' || typeof latest !== 'string') return null;
  if (compareAppVersion(getAppVersion(), latest) >= 0) return null;
  return { storeUrl, fallbackUrl, latestNativeVersion: latest };
}
