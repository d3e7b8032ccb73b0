import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { BackHandler, useWindowDimensions } from 'react-native';
import type { ImportPurpose } from '@/api/parse-rules';
import { useTourGuideContext } from '@/ui/shell/tour-guide';
import { SCHEDULE_IMPORT_TOUR_TRIGGER } from '@/ui/shell/tours';
import { isBlocking } from '@/utils/import/browsing';
import { displayScriptOf } from '@/utils/import/messages';
import { syncWebViewProxy } from '@/utils/import/proxy';
import { loadSchoolJwxtUrl } from '@/utils/import/school';
import { cancelExtraction, createWebImport, type WebImport } from '@/utils/import/web-import';

/** One import, from opening the screen to leaving it. */
export function useWebImport(purpose: ImportPurpose): WebImport {
  const [screen] = useState(() => createWebImport(purpose));

  useFocusEffect(
    // Once more when the student comes back from choosing a school.
    useCallback(() => {
      if (screen.state.get().place.at === 'loadingSchool') void loadSchoolJwxtUrl(screen);
    }, [screen]),
  );
  useEffect(
    () => () => {
      screen.schoolLoads.stop();
      cancelExtraction(screen);
    },
    [screen],
  );

  useProxy(screen);
  useChosenView(screen);
  useTour(screen);
  useBackButton(screen);
  return screen;
}

function useProxy(screen: WebImport) {
  const context = screen.state.useValue(({ proxyContext }) => proxyContext);
  const retries = screen.state.useValue(({ proxyRetryCount }) => proxyRetryCount);
  useFocusEffect(
    // Another system, and another try, each begin anew.
    // eslint-disable-next-line react-hooks/exhaustive-deps
    useCallback(() => syncWebViewProxy(screen), [screen, context, retries]),
  );
}

/** Tells the open page of another size or layout. */
function useChosenView(screen: WebImport) {
  const { width } = useWindowDimensions();
  const zoomPercent = screen.state.useValue((now) => now.zoomPercent);
  const mobileView = screen.state.useValue((now) => now.mobileView);
  const { state, page } = screen;

  useEffect(() => page.inject(displayScriptOf(screen)), [screen, page, width, zoomPercent, mobileView]);
  useEffect(() => {
    if (!state.get().reloadOnViewModeChange) return;
    state.set({ reloadOnViewModeChange: false });
    // The school's server sends a phone other pages than a desktop.
    page.webView.current?.reload();
  }, [state, page, mobileView]);
}

const TOUR_DELAY = 800;

function useTour({ state, purpose }: WebImport) {
  const { isActive, triggerTour } = useTourGuideContext();
  const blocking = state.useValue(isBlocking);
  const begin = useEffectEvent(() => triggerTour(SCHEDULE_IMPORT_TOUR_TRIGGER));
  useEffect(() => state.set({ tourRunning: isActive }), [state, isActive]);
  useEffect(() => {
    if (purpose === 'grade' || isActive || blocking) return;
    const timer = setTimeout(() => begin(), TOUR_DELAY);
    return () => clearTimeout(timer);
  }, [purpose, isActive, blocking]);
}

/** The phone's back button first walks back through the school's pages. */
function useBackButton({ state, page }: WebImport) {
  useFocusEffect(
    useCallback(() => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
        const { canGoBack } = state.get();
        if (canGoBack) page.webView.current?.goBack();
        return canGoBack;
      });
      return () => subscription.remove();
    }, [state, page]),
  );
}
