import { usePathname } from 'expo-router';
import { useEffect } from 'react';
import { AppState, Platform } from 'react-native';
import { initAnalytics, trackEvent } from '@/utils/shell/analytics';
import { initSentry } from '@/utils/shell/crash-reports';

/**
 * What starts once the student has agreed, and then stays to the end. The parts draw nothing and
 * start in this order; whatever needs no analytics stands before them.
 */
export const AfterConsent = () => (
  <>
    <SetupAnalytics />
    <AptabaseAutoCapture />
    <SetupPageTracking />
  </>
);

function SetupAnalytics() {
  useEffect(() => {
    initAnalytics();
    void initSentry();
  }, []);
  return null;
}

/** Counts a start that the student sees; a start in the background is none. */
function AptabaseAutoCapture() {
  useEffect(() => {
    if (AppState.currentState === 'active') trackEvent('app_open', { platform: Platform.OS });
  }, []);
  return null;
}

/** Counts each screen the student comes to, by its path alone. */
function SetupPageTracking() {
  const path = usePathname();
  useEffect(() => {
    trackEvent('page_view', { path, platform: Platform.OS });
  }, [path]);
  return null;
}
