import { useFocusEffect, useNavigation } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { BackHandler } from 'react-native';
import type { ImportPurpose } from '@/api/parse-rules';
import { useTourGuideContext } from '@/ui/shell/tour-guide';
import { SCHEDULE_IMPORT_TOUR_TRIGGER } from '@/ui/shell/tours';
import { isBlocking } from '@/utils/import/browsing';
import { syncWebViewProxy } from '@/utils/import/proxy';
import { loadSchoolJwxtUrl } from '@/utils/import/school';
import { cancelExtraction, createWebImport, type WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** One import, from opening the screen to leaving it. */
export function useWebImport(purpose: ImportPurpose): WebImport {
  const navigation = useNavigation();
  const [screen] = useState(() => createWebImport(purpose, navigation));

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
  useTour(screen);
  useBackButton(screen);
  return screen;
}

function useProxy(screen: WebImport) {
  const context = useStoreValue(screen.state, ({ proxyContext }) => proxyContext);
  const retries = useStoreValue(screen.state, ({ proxyRetryCount }) => proxyRetryCount);
  useFocusEffect(
    // Another system, and another try, each begin anew.
    // eslint-disable-next-line react-hooks/exhaustive-deps
    useCallback(() => syncWebViewProxy(screen), [screen, context, retries]),
  );
}

const TOUR_DELAY = 800;

function useTour({ state, purpose }: WebImport) {
  const { isActive, triggerTour } = useTourGuideContext();
  const blocking = useStoreValue(state, isBlocking);
  const begin = useEffectEvent(() => triggerTour(SCHEDULE_IMPORT_TOUR_TRIGGER));
  useEffect(() => state.set({ tourRunning: isActive }), [state, isActive]);
  useEffect(() => {
    if (purpose === 'grade' || isActive || blocking) return;
    const timer = setTimeout(() => begin(), TOUR_DELAY);
    return () => clearTimeout(timer);
  }, [purpose, isActive, blocking]);
}

/** The phone's back button first walks back through the school's pages. */
function useBackButton({ state, webView }: WebImport) {
  useFocusEffect(
    useCallback(() => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
        const { canGoBack } = state.get();
        if (canGoBack) webView.current?.goBack();
        return canGoBack;
      });
      return () => subscription.remove();
    }, [state, webView]),
  );
}
