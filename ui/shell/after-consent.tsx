import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';
import { AppState, Platform } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { refreshCurrentLiveActivity } from '@/utils/notifications/live-activity';
import { reopenCutOff } from '@/utils/editing/unfinished-courses';
import { useSessionNumber } from '@/utils/http/session';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { initAnalytics, trackEvent } from '@/utils/shell/analytics';
import { initSentry } from '@/utils/shell/crash-reports';
import { useLeftFormsAgain } from '@/utils/shell/left-forms';
import { checkForUpdates } from '@/utils/shell/updates';
import { catchUp, keepUp } from '@/utils/timetable/current-table-loading';
import { sendUnsent } from '@/utils/timetable/unsent';
import { syncCurrentTimetableWidgetFromServer } from '@/utils/timetable-widget';
import { PhoneNotifications } from './phone-notifications';
import { useOnReturn } from './use-on-return';

/**
 * What starts once the student has agreed, and then stays to the end. The parts draw nothing and
 * start in this order; whatever needs no analytics stands before them.
 */
export const AfterConsent = () => (
  <>
    <PhoneNotifications />
    <SetupPushToken />
    <SetupLanguageChange />
    <SetupCatchingUp />
    <SetupLeftForms />
    <SetupLiveActivityForegroundRefresh />
    <SetupTimetableWidgetForegroundSync />
    <SetupAppUpdates />
    <SetupAnalytics />
    <AptabaseAutoCapture />
    <SetupPageTracking />
  </>
);

/** The server learns where it can reach this phone. */
function SetupPushToken() {
  useEffect(() => {
    const timer = setTimeout(initAndSavePushToken, 500);
    return () => clearTimeout(timer);
  }, []);
  return null;
}

/** Notes when the device's language changes under an app that follows it. */
function SetupLanguageChange() {
  const { languageMode, currentLanguage } = useLanguage();
  const known = useRef<string>(undefined);
  useEffect(() => {
    if (languageMode !== 'auto') return;
    if (known.current && known.current !== currentLanguage) console.log(`The device now speaks ${currentLanguage}.`);
    known.current = currentLanguage;
  }, [languageMode, currentLanguage]);
  return null;
}

/** A phone tells nobody that its line is back, so that this asks now and then; a browser does. */
function SetupCatchingUp() {
  const session = useSessionNumber();
  useOnReturn(catchUp, 500);
  // Later on, what is kept may be a course that is being saved.
  useEffect(() => void reopenCutOff(), []);
  useEffect(() => {
    void sendUnsent();
    const timer = setInterval(() => AppState.currentState === 'active' && keepUp(), 30_000);
    globalThis.addEventListener?.('online', catchUp);
    return () => {
      clearInterval(timer);
      globalThis.removeEventListener?.('online', catchUp);
    };
  }, [session]);
  return null;
}

function SetupLeftForms() {
  useLeftFormsAgain();
  return null;
}

function SetupLiveActivityForegroundRefresh() {
  useOnReturn(() => refreshCurrentLiveActivity().catch(() => {}), 1500, 2000);
  return null;
}

function SetupTimetableWidgetForegroundSync() {
  useOnReturn(syncCurrentTimetableWidgetFromServer, 2000, 30_000);
  return null;
}

function SetupAppUpdates() {
  useOnReturn(() => AppState.currentState === 'active' && checkForUpdates(), 500);
  return null;
}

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
