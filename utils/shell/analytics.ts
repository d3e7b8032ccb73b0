import { ENV } from '@/utils/http/config';
import { getAppVersion } from './app-version';
import { buildSettings } from './build-settings';

let client: Promise<typeof import('@aptabase/react-native')> | undefined;

/** Begins to count usage. Called after consent only; a build without a key never counts. */
export function initAnalytics() {
  const key = buildSettings.analyticsKey;
  if (!key || client) return;
  client = import('@aptabase/react-native').then((analytics) => {
    analytics.init(key, { host: ENV.apiBaseUrl, appVersion: getAppVersion(), enableWeb: true });
    return analytics;
  });
  client.catch((error) => {
    client = undefined;
    console.warn('Usage analytics could not start:', error);
  });
}

export function trackEvent(name: string, properties: Record<string, string | number> = {}) {
  client?.then((analytics) => analytics.trackEvent(name, properties)).catch(() => {});
}
