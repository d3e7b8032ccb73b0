import Constants from 'expo-constants';
import { deviceName, modelName, osName, osVersion } from 'expo-device';
import { router, useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';
import { Section } from '@/ui/controls/form';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { resetTourCompletion } from '@/ui/shell/tour-guide';
import { DebugAction } from '@/ui/support/debug-action';
import { RuntimeRow } from '@/ui/support/runtime-row';
import { requestAutomaticStoreReview } from '@/utils/account/store-review';
import { Alert, confirm } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';
import {
  clearPostImportAdvocacyProgress,
  getPostImportAdvocacyProgress,
  schedulePostImportRecommendationForNextVisit,
} from '@/utils/import/advocacy';
import { buildSettings } from '@/utils/shell/build-settings';
import { reportTestCrash } from '@/utils/shell/crash-reports';
import { hasDebugAccess, revokeDebugAccess } from '@/utils/support/debug-access';

/** For those who look into a problem on a student's phone. One password opens it once. */
export default function DebugScreen() {
  const { t } = useLanguage();
  const [mayEnter] = useState(() => hasDebugAccess());

  useFocusEffect(
    useCallback(() => {
      if (!mayEnter || !hasDebugAccess()) return router.replace('/settings');
      return revokeDebugAccess;
    }, [mayEnter]),
  );

  if (!mayEnter) return null;

  const runtime = {
    App: `${Constants.expoConfig?.version ?? 'unknown'} (${buildSettings.versionCode})`,
    Platform: `${osName || 'android'} ${osVersion ?? ''}`.trim(),
    Device: modelName || deviceName || 'unknown',
    Runtime: 'Production',
    API: ENV.apiBaseUrl,
  };

  const tell = (message: string) => Alert.alert(t('settings.debugAdvocacyTitle'), message);

  async function showTour() {
    await resetTourCompletion();
    router.replace('/(tabs)/schedule');
  }

  async function askNextTime() {
    await schedulePostImportRecommendationForNextVisit();
    tell(t('settings.debugAdvocacyScheduled'));
  }

  async function requestReview() {
    const isRequested = await requestAutomaticStoreReview('debug_page');
    tell(t(isRequested ? 'settings.debugReviewRequested' : 'settings.debugReviewUnavailable'));
  }

  async function showProgress() {
    const progress = await getPostImportAdvocacyProgress();
    Alert.alert(t('settings.debugAdvocacyProgress'), JSON.stringify(progress, null, 2));
  }

  async function clearProgress() {
    const title = t('settings.debugClearAdvocacyProgress');
    const message = t('settings.debugClearAdvocacyProgressConfirm');
    if (!(await confirm({ title, message, destructive: true }))) return;
    await clearPostImportAdvocacyProgress();
    tell(t('settings.debugAdvocacyProgressCleared'));
  }

  async function testCrashReports() {
    const title = t('settings.sentryDebugTitle');
    if (!(await confirm({ title, message: t('settings.sentryDebugConfirm'), destructive: true }))) return;
    if (!(await reportTestCrash())) Alert.alert(title, t('settings.sentryDebugDevClient'));
  }

  return (
    <Screen title={t('settings.debugPageTitle')} contentStyle={{ gap: 24 }}>
      <Section title={t('settings.debugRuntimeInfo')}>
        {Object.entries(runtime).map(([label, value]) => (
          <RuntimeRow key={label} label={label} value={value} />
        ))}
      </Section>
      <Section title={t('settings.debugTourGuideTitle')}>
        <DebugAction
          title={t('settings.debugScheduleTour')}
          description={t('settings.debugScheduleTourDesc')}
          action={t('settings.debugShowAction')}
          onPress={quietly(showTour)}
        />
      </Section>
      <Section title={t('settings.debugAdvocacyTitle')}>
        <DebugAction
          title={t('settings.debugScheduleRecommendation')}
          description={t('settings.debugScheduleRecommendationDesc')}
          action={t('settings.debugSetAction')}
          onPress={quietly(askNextTime)}
        />
        <DebugAction
          title={t('settings.debugRequestReview')}
          description={t('settings.debugRequestReviewDesc')}
          action={t('settings.debugTriggerAction')}
          onPress={quietly(requestReview)}
        />
        <DebugAction
          title={t('settings.debugAdvocacyProgress')}
          description={t('settings.debugAdvocacyProgressDesc')}
          action={t('settings.debugShowAction')}
          onPress={quietly(showProgress)}
        />
        <DebugAction
          title={t('settings.debugClearAdvocacyProgress')}
          description={t('settings.debugClearAdvocacyProgressDesc')}
          action={t('settings.debugClearAction')}
          destructive
          onPress={quietly(clearProgress)}
        />
      </Section>
      <Section>
        <DebugAction
          title={t('settings.sentryDebugTitle')}
          description={t('settings.sentryDebugDesc')}
          action={t('settings.sentryDebugAction')}
          destructive
          onPress={quietly(testCrashReports)}
        />
      </Section>
    </Screen>
  );
}

/** What fails here only leaves out its answer. */
const quietly = (work: () => Promise<void>) => () =>
  void work().catch((error) => console.warn('The debug page could not do that:', error));
