import type { ShouldStartLoadRequest } from 'react-native-webview/lib/WebViewTypes';
import { translate } from '@/i18n/lookup';
import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';
import { isGoogleAdsUrl } from './ads';
import { buildBlobFetchScript } from './blobs';
import { BROWSER_AT_START, createBrowser } from './browser';
import { guessTitleFromUrl, isDownloadLikeUrl } from './file-names';
import { downloadAndOpen, saveBlobFile, saveBlobImage } from './page-files';
import { navigateWebViewToUrl } from './same-window';

export interface PageLoadError {
  type: 'load' | 'http';
  url?: string;
  /** Empty when nobody says more than that the page didn't load. */
  description: string;
  statusCode?: number;
}

/** One page of the web in a screen of its own, and wherever the student goes on from it. */
export const createVisit = (url: string, needsProxy = false) =>
  createBrowser('explore_webview', {
    ...BROWSER_AT_START,
    currentUrl: url,
    pageTitle: translate('explore.webviewDefaultTitle'),
    loading: true,
    /** A file of the page is being loaded or saved. */
    busy: false,
    /** A step back that the page hasn't taken yet. */
    backPending: false,
    error: undefined as PageLoadError | undefined,
    /** Without the phone's proxy some schools' pages don't load. */
    proxy: (needsProxy ? 'starting' : 'ready') as 'starting' | 'ready' | 'error',
    proxyAttempt: 0,
  });

export type Visit = ReturnType<typeof createVisit>;

/** What a page is called until it says so itself. */
const hostOf = (...addresses: (string | undefined)[]) => guessTitleFromUrl(addresses.find(Boolean) ?? '', translate);

interface PageEvent {
  url?: string;
  title?: string;
  description?: string;
  statusCode?: number;
}

export function handleLoadStart({ state }: Visit, { url }: PageEvent) {
  const currentUrl = url || state.get().currentUrl;
  state.set({ error: undefined, loading: true, currentUrl, pageTitle: hostOf(currentUrl) });
}

export function handleNavigation({ state }: Visit, { url, title = '' }: PageEvent) {
  const currentUrl = url || state.get().currentUrl;
  const host = hostOf(currentUrl);
  // Until a page says its title, a phone tells its whole address there.
  const isAddress = title.replace(/^https?:\/\//, '').startsWith(host);
  state.set({ currentUrl, backPending: false, pageTitle: (!isAddress && title.trim()) || host });
}

export const handleLoadError = ({ state }: Visit, { url, description }: PageEvent) =>
  state.set({
    loading: false,
    backPending: false,
    pageTitle: hostOf(url, state.get().currentUrl),
    error: { type: 'load', url, description: description ?? '' },
  });

/** With these the page itself says what is to be done. */
const ASKS_TO_SIGN_IN = [401, 403, 407];

export function handleHttpError({ state }: Visit, { url, description, statusCode }: PageEvent) {
  state.set({ loading: false, pageTitle: hostOf(url, state.get().currentUrl) });
  if (statusCode && ASKS_TO_SIGN_IN.includes(statusCode)) return;
  state.set({ error: { type: 'http', url, description: description || translate('explore.serverError'), statusCode } });
}

/** How long another step waits for the last one. Of a step in a frame the phone tells nothing. */
const STEP_LASTS = 1000;

/** The answer says along the way whether one can still go back. */
const answer = inPage(() => (window as PageWindow).ReactNativeWebView?.postMessage('{}'));

export function takeStepBack({ state, webView, inject }: Visit) {
  state.set({ backPending: true });
  webView.current?.goBack();
  setTimeout(() => {
    state.set({ backPending: false });
    inject(callInPage(answer));
  }, STEP_LASTS);
}

export function retryPage({ state, webView }: Visit) {
  const { proxy, proxyAttempt } = state.get();
  state.set({ error: undefined, loading: true });
  if (proxy === 'error') state.set({ proxyAttempt: proxyAttempt + 1 });
  else webView.current?.reload();
}

type LoadRequest = Pick<ShouldStartLoadRequest, 'url'> & { isTopFrame?: boolean; hasTargetFrame?: boolean };

/**
 * Whether the page may go where it wants to; false when the app has taken care of it. `mayFollow` knows the addresses that
 * the page must not lead to.
 */
export function handleBrowserLoadRequest(
  visit: Visit,
  { url, isTopFrame, hasTargetFrame }: LoadRequest,
  mayFollow: (address: string) => boolean = () => true,
): boolean {
  if (!mayFollow(url)) {
    handleLoadError(visit, { url, description: translate('common.pathInvalid') });
    return false;
  }
  if (url.startsWith('blob:')) {
    if (isTopFrame === false) return true;
    visit.inject(buildBlobFetchScript(url));
    return false;
  }
  if (isGoogleAdsUrl(url)) return false;
  if (isDownloadLikeUrl(url)) {
    void downloadAndOpen(visit, url);
    return false;
  }
  if (hasTargetFrame !== false) return true;
  navigateWebViewToUrl(visit.webView, url);
  return false;
}

export function openWindowInPlace({ webView }: Visit, url: string) {
  if (!isDownloadLikeUrl(url) && !isGoogleAdsUrl(url)) navigateWebViewToUrl(webView, url);
}

export type PageMessage = Record<string, unknown> & { type: string };

/** Messages come from any page: what isn't one of ours is no message. */
export function readPageMessage(data: string): PageMessage | undefined {
  try {
    const message = JSON.parse(data) as PageMessage | null;
    return typeof message?.type === 'string' ? message : undefined;
  } catch {
    return undefined;
  }
}

export const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

export function handlePageMessage(visit: Visit, message: PageMessage) {
  const { type, dataUrl, base64, mime, filename } = message;
  if (type === 'SAVE_BLOB_TO_ALBUM') void saveBlobImage(textOf(dataUrl));
  if (type === 'SAVE_BLOB_FILE' && textOf(base64)) {
    void saveBlobFile(visit, { base64: textOf(base64), mime: textOf(mime), filename: textOf(filename) });
  }
}
