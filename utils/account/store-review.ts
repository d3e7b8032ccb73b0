import { isRunningInExpoGo } from 'expo';
import * as Application from 'expo-application';
import { isAvailableAsync, requestReview } from 'expo-store-review';
import { Linking } from 'react-native';
import { trackEvent } from '@/utils/shell/analytics';
import { buildSettings } from '@/utils/shell/build-settings';
import { stored } from '@/utils/storage/stored';

/** The app's page in the phone's market. The browser and the development client have none. */
export const getStoreReviewUrl = (): string | null =>
  Application.applicationId && !isRunningInExpoGo() ? `market://details?id=${Application.applicationId}` : null;

const isGooglePlayDistribution = () => buildSettings.androidDistribution.toLowerCase() === 'googleplay';

export async function openAppStoreForReview(): Promise<boolean> {
  try {
    const url = getStoreReviewUrl();
    if (!url || !(await Linking.canOpenURL(url))) return false;
    await Linking.openURL(url);
    return true;
  } catch (error) {
    console.warn('[app-store-review] The market could not be opened:', error);
    return false;
  }
}

/** Google Play asks without leading out of the app. What the student answers it keeps to itself. */
async function askWithinApp(): Promise<boolean> {
  try {
    if (isRunningInExpoGo() || !(await isAvailableAsync())) return false;
    await requestReview();
    return true;
  } catch (error) {
    console.warn('[app-store-review] Google Play could not ask:', error);
    return false;
  }
}

/** For a student who likes the app. `source` says what led to it. */
export async function requestAutomaticStoreReview(source: string): Promise<boolean> {
  const isAsked = await (isGooglePlayDistribution() ? askWithinApp() : openAppStoreForReview());
  if (isAsked) trackEvent('app_store_review_requested', { platform: 'android', source });
  return isAsked;
}

export const hasManualRated = async () => (await stored.appReviewManualRated.get()) === '1';

export async function markManualRated() {
  await stored.appReviewManualRated.set('1');
  trackEvent('app_store_review_manual_rated', { platform: 'android' });
}

/** The student asked to rate the app. False when there was no market to send them to. */
export async function requestManualReview(): Promise<{ rated: boolean; canWriteReview: boolean }> {
  const opened = await openAppStoreForReview();
  if (opened) await markManualRated().catch((error) => console.warn('[app-store-review] Not remembered:', error));
  return { rated: opened, canWriteReview: opened };
}
