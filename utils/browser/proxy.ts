import { appConfigApi } from '@/api/app-config';
import { startWebViewRequestProxyAsync, stopWebViewRequestProxyAsync } from '@/modules/web-view-request-proxy';

/** Every start waits until all earlier proxies have been stopped. */
let proxyChain: Promise<unknown> = Promise.resolve();

interface ProxyUse {
  isNeeded: () => boolean | Promise<boolean>;
  /** From now on the page may be loaded. */
  onReady: () => void;
  onFailure: (message: string) => void;
}

/**
 * Some schools only answer through the phone's own proxy. Takes it when the page needs it, for as long as its screen is
 * in front. Answers with the way to give it back.
 */
export function holdWebViewProxy({ isNeeded, onReady, onFailure }: ProxyUse): () => void {
  let ended = false;
  let lease: ReturnType<typeof startWebViewRequestProxyAsync> | undefined;

  async function start() {
    await proxyChain;
    const needed = !ended && (await isNeeded());
    const bypassRules = needed && !ended ? await loadBypassRules() : [];
    if (ended) return;
    try {
      if (needed) await (lease = startWebViewRequestProxyAsync(bypassRules));
      if (!ended) onReady();
    } catch (error) {
      console.warn('The request proxy could not be started:', error);
      if (!ended) onFailure((error as Error).message);
    }
  }

  void start();
  return () => {
    ended = true;
    const taken = lease;
    if (!taken) return;
    proxyChain = Promise.all([taken, proxyChain])
      .then(([{ leaseId }]) => stopWebViewRequestProxyAsync(leaseId))
      .catch((error) => console.warn('The request proxy could not be stopped:', error));
  };
}

async function loadBypassRules(): Promise<string[]> {
  const config = await appConfigApi.getPublic().catch((error) => void console.warn('No bypass rules:', error));
  const rules = config?.data?.webview_proxy_bypass_rules;
  return Array.isArray(rules) ? rules : [];
}
