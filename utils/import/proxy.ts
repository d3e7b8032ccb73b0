import { appConfigApi } from '@/api/app-config';
import { parseRulesApi } from '@/api/parse-rules';
import {
  isWebViewRequestProxyAvailable,
  shouldEnableWebViewRequestProxy,
  startWebViewRequestProxyAsync,
  stopWebViewRequestProxyAsync,
} from '@/modules/web-view-request-proxy';
import { changePlace } from './browsing';
import type { WebImport } from './web-import';

/** Every start waits until all earlier proxies have been stopped. */
let proxyChain: Promise<unknown> = Promise.resolve();

/**
 * Some schools only answer through the phone's own proxy. Takes it when the school needs it, and says when its pages
 * may be loaded. Answers with the way to give it back.
 */
export function syncWebViewProxy(screen: WebImport): () => void {
  const { state } = screen;
  let ended = false;
  let lease: ReturnType<typeof startWebViewRequestProxyAsync> | undefined;

  async function start() {
    await proxyChain;
    const isNeeded = !ended && (await needsProxy(screen));
    const bypassRules = isNeeded && !ended ? await loadBypassRules() : [];
    if (ended) return;
    try {
      if (isNeeded) await (lease = startWebViewRequestProxyAsync(bypassRules));
      if (!ended) state.set({ webViewProxyState: 'ready' });
    } catch (error) {
      console.warn('The request proxy could not be started:', error);
      if (ended) return;
      // The page has to begin anew, and not before the proxy stands.
      changePlace(screen, { loadStarted: false });
      state.set({ webViewProxyState: 'error', proxyError: (error as Error).message });
    }
  }

  state.set({ webViewProxyState: 'starting', proxyError: '' });
  void start();
  return () => {
    ended = true;
    state.set({ webViewProxyState: 'starting' });
    const taken = lease;
    if (!taken) return;
    proxyChain = Promise.all([taken, proxyChain])
      .then(([{ leaseId }]) => stopWebViewRequestProxyAsync(leaseId))
      .catch((error) => console.warn('The request proxy could not be stopped:', error));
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

async function loadBypassRules(): Promise<string[]> {
  const config = await appConfigApi.getPublic().catch((error) => void console.warn('No bypass rules:', error));
  const rules = config?.data?.webview_proxy_bypass_rules;
  return Array.isArray(rules) ? rules : [];
}
