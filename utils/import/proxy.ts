import { parseRulesApi } from '@/api/parse-rules';
import { isWebViewRequestProxyAvailable, shouldEnableWebViewRequestProxy } from '@/modules/web-view-request-proxy';
import { holdWebViewProxy } from '@/utils/browser/proxy';
import { changePlace } from './browsing';
import type { WebImport } from './web-import';

/** Takes the phone's proxy when the school needs it, and says when its pages may be loaded. */
export function syncWebViewProxy(screen: WebImport): () => void {
  const { state } = screen;
  state.set({ webViewProxyState: 'starting', proxyError: '' });
  const giveBack = holdWebViewProxy({
    isNeeded: () => needsProxy(screen),
    onReady: () => state.set({ webViewProxyState: 'ready' }),
    onFailure(proxyError) {
      // The page has to begin anew, and not before the proxy stands.
      changePlace(screen, { loadStarted: false });
      state.set({ webViewProxyState: 'error', proxyError });
    },
  });
  return () => {
    giveBack();
    state.set({ webViewProxyState: 'starting' });
  };
}

async function needsProxy({ purpose, state }: WebImport): Promise<boolean> {
  const { proxyContext } = state.get();
  if (purpose === 'grade' || !proxyContext || !isWebViewRequestProxyAvailable()) return false;
  const { schoolId, educationalSystemUrl: url, educationalSystemId: systemId } = proxyContext;
  try {
    const { data: rule } = await parseRulesApi.getParseRuleBySchool(schoolId, { purpose, url, systemId });
    return shouldEnableWebViewRequestProxy('schedule', rule?.code ?? '');
  } catch (error) {
    console.warn("The school's rule could not be fetched, its pages load without the proxy:", error);
    return false;
  }
}
