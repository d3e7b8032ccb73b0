import { router, usePathname, useSegments, type Href } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { consumeAndCacheIntentFilesAsync } from '@/modules/document-file-info';
import { useLanguage } from '@/ui/providers/language';
import { offerSharedSession } from '@/utils/account/shared-session';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { afterOpenForms } from '@/utils/shell/leave-question';
import { isAuthCallbackUrl, takeDocumentToken, vuqUrlToInAppPath } from '@/utils/shell/links';
import { findHomeQuickAction, HOME_QUICK_ACTIONS } from '@/utils/shell/quick-actions';
import { createRuns } from '@/utils/shell/runs';
import { watchLinks } from './incoming-links';
import * as Launcher from './launcher';

interface WayInProps {
  /** Until the student has agreed to the privacy notice, the last one that came waits. */
  enabled: boolean;
}

/** The page takes the place of the open one, but never that of the tabs. A tab closes everything above them. */
function useReplacePage() {
  const path = usePathname();
  const isTab = useSegments()[0] === '(tabs)';
  const open = useRef({ path, isTab });
  useEffect(() => {
    open.current = { path, isTab };
  });
  return (page: string, { unlessOpen = false } = {}) =>
    scheduleIdleTask(() => {
      if (unlessOpen && page.replace(/^\/\(tabs\)|\?.*/g, '') === open.current.path) return;
      afterOpenForms(() => {
        // From one tab to another there is nothing to close.
        if (open.current.isTab) router.navigate(page as Href);
        else if (page.startsWith('/(tabs)')) router.dismissTo(page as Href);
        else router.replace(page as Href);
      });
    });
}

/** Going back from the page leads to the tabs. */
const openAboveTabs = (page: string) =>
  scheduleIdleTask(() =>
    afterOpenForms(() => {
      router.dismissTo('/(tabs)');
      setTimeout(() => router.push(page as Href), 0);
    }),
  );

/** The action that started the app stays readable to the end; it is carried out once. */
let launchActionIsTaken = false;

/** The launcher's actions, in the app's language. */
export function SetupHomeScreenQuickActions({ enabled }: WayInProps) {
  const { t } = useLanguage();
  const waiting = useRef<string>(undefined);
  const replacePage = useReplacePage();

  useEffect(() => {
    const items = HOME_QUICK_ACTIONS.map(({ id, titleKey, androidIcon }) => ({ id, title: t(titleKey), icon: androidIcon }));
    Launcher.setItems(items).catch((error) => console.warn('The launcher took no actions:', error));
  }, [t]);

  const carryOut = useEffectEvent((id: string | undefined) => {
    const action = findHomeQuickAction(id);
    if (!action) return;
    if (!enabled) waiting.current = id;
    else if (action.navigation === 'replace') replacePage(action.route);
    else openAboveTabs(action.route);
  });

  useEffect(() => {
    if (!launchActionIsTaken) carryOut(Launcher.initial?.id);
    launchActionIsTaken = true;
    const watch = Launcher.addListener(({ id }) => carryOut(id));
    return () => watch.remove();
  }, []);

  useEffect(() => {
    if (!enabled) return;
    carryOut(waiting.current);
    waiting.current = undefined;
  }, [enabled]);

  return null;
}

/** Links to the app, and files that another app hands it. */
export function SetupShortcutCallback({ enabled }: WayInProps) {
  const waiting = useRef<string>(undefined);
  const [runs] = useState(createRuns);
  const replacePage = useReplacePage();

  const follow = useEffectEvent(async (given: string | undefined) => {
    if (!given || isAuthCallbackUrl(given)) return;
    if (!enabled) {
      waiting.current = given;
      return;
    }
    const run = runs.start();
    const { link, token } = takeDocumentToken(given);
    if (token) await offerSharedSession(token);
    const page = vuqUrlToInAppPath(link);
    // Meanwhile another link may have been followed.
    if (!page || !run.isCurrent()) return;
    if (/^\/document-detail(\?|$)/.test(page)) openAboveTabs(page);
    // The router has followed most links by itself.
    else replacePage(page, { unlessOpen: true });
  });

  const lookForFiles = useEffectEvent(async () => {
    if (!enabled) return;
    const [file] = await consumeAndCacheIntentFilesAsync('imported-file').catch((error) => {
      console.error('The files of another app could not be taken:', error);
      return [];
    });
    if (file?.uri && isNew(file.uri)) replacePage(`/file-open?uri=${encodeURIComponent(file.uri)}`);
  });

  useEffect(() => watchLinks((link) => void follow(link)), []);

  useEffect(() => {
    const watch = AppState.addEventListener('change', (state) => state === 'active' && void lookForFiles());
    return () => watch.remove();
  }, []);

  useEffect(() => {
    if (!enabled) return;
    void follow(waiting.current);
    waiting.current = undefined;
    void lookForFiles();
  }, [enabled]);

  return null;
}

const SAME_FILE_WITHIN = 1_500;

let lastFile = { uri: '', at: 0 };

/** Some phones hand a file over twice. */
function isNew(uri: string): boolean {
  const now = performance.now();
  if (uri === lastFile.uri && now - lastFile.at < SAME_FILE_WITHIN) return false;
  lastFile = { uri, at: now };
  return true;
}
