import { requireOptionalNativeModule } from 'expo';

interface Lease {
  /** "not-required" when nothing was started, so that there is nothing to stop. */
  leaseId: string;
}

/** Carries a web view's requests through the phone itself, for school systems that refuse those of a web view. */
interface WebViewRequestProxy {
  startWebViewRequestProxyAsync(): Promise<Lease>;
  /** Older builds lack it. */
  startWebViewRequestProxyWithBypassRulesAsync?(rules: string[]): Promise<Lease>;
  stopWebViewRequestProxyAsync(leaseId: string): Promise<void>;
}

const findProxy = () => requireOptionalNativeModule<WebViewRequestProxy>('WebViewRequestProxyModule');

export const isWebViewRequestProxyAvailable = () => findProxy() !== null;

/** The phone's own addresses never go through it. */
export const mergeWebViewProxyBypassRules = (rules: readonly string[]) => [
  ...new Set(['localhost', '127.0.0.1', ...rules]),
];

export async function startWebViewRequestProxyAsync(bypassRules: readonly string[] = []): Promise<Lease> {
  const proxy = findProxy();
  if (!proxy) throw new Error('Android WebView request proxy native module is unavailable');
  return proxy.startWebViewRequestProxyWithBypassRulesAsync
    ? proxy.startWebViewRequestProxyWithBypassRulesAsync(mergeWebViewProxyBypassRules(bypassRules))
    : proxy.startWebViewRequestProxyAsync();
}

export async function stopWebViewRequestProxyAsync(leaseId: string): Promise<void> {
  if (leaseId !== 'not-required') await findProxy()?.stopWebViewRequestProxyAsync(leaseId);
}

/** The code of a school system's parse rule says whether its pages need the proxy: "campus-2024:proxy". */
const needsProxy = (ruleCode: string) => ruleCode.endsWith(':proxy') && isWebViewRequestProxyAvailable();

/** Only the timetable import works in pages that need it; grades are read from others. */
export const shouldEnableWebViewRequestProxy = (kind: string, ruleCode: string) =>
  kind === 'schedule' && needsProxy(ruleCode);

/** For a page of a school's system that is opened outside the import. */
export const shouldEnableWebViewRequestProxyForContext = (
  schoolId: string,
  educationalSystemId: string,
  ruleCode: string,
) => Boolean(schoolId || educationalSystemId) && needsProxy(ruleCode);
