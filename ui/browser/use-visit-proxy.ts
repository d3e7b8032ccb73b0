import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { holdWebViewProxy } from '@/utils/browser/proxy';
import type { Visit } from '@/utils/browser/visit';
import { useStoreValue } from '@/utils/shell/store';

/** Holds the phone's proxy while a page that needs it is in front. The page loads once it stands, each time anew. */
export function useVisitProxy({ state }: Visit, url: string, needsProxy: boolean) {
  const isHeld = useIsFocused() && needsProxy;
  const attempt = useStoreValue(state, (now) => now.proxyAttempt);

  useEffect(() => {
    if (!isHeld) return;
    // The pages seen before are gone with their web view.
    state.set({ proxy: 'starting', error: undefined, canGoBack: false, canGoForward: false, backPending: false });
    return holdWebViewProxy({
      isNeeded: () => true,
      onReady: () => state.set({ proxy: 'ready' }),
      onFailure: (description) => state.set({ proxy: 'error', error: { type: 'load', url, description } }),
    });
  }, [state, url, isHeld, attempt]);
}
