import { Dimensions } from 'react-native';
import type { AppWebViewHandle } from '@/ui/controls/web-view-props';
import { createStore } from '@/utils/shell/store';
import { buildDisplayScript } from './display';

export const MOBILE_USER_AGENT =
  'Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/151.0.0.0 Mobile Safari/537.36';
export const DESKTOP_USER_AGENT =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/151.0.0.0 Safari/537.36';

/** What the toolbar below a page shows and changes. */
export interface BrowserState {
  /** The page that is really shown: students walk on from the first one. */
  currentUrl: string;
  canGoBack: boolean;
  canGoForward: boolean;
  zoomPercent: number;
  /** False shows pages as a desktop's browser gets them. */
  mobileView: boolean;
  reloadOnViewModeChange: boolean;
}

export const BROWSER_AT_START: BrowserState = {
  currentUrl: '',
  canGoBack: false,
  canGoForward: false,
  zoomPercent: 100,
  mobileView: true,
  reloadOnViewModeChange: false,
};

/**
 * A page of the web inside the app, for `BrowserPage` and `BrowserToolbar`. `name` names what it leaves in the page,
 * and the tools that a tour points at. A screen may keep more in the same state.
 */
export function createBrowser<State extends BrowserState>(name: string, atStart: State) {
  const webView: { current: AppWebViewHandle | null } = { current: null };
  return {
    name,
    state: createStore(atStart),
    webView,
    inject: (script: string) => void webView.current?.injectJavaScript(script),
  };
}

export type Browser = ReturnType<typeof createBrowser<BrowserState>>;

/** Shows a page in the chosen layout and size. */
export function displayScriptOf({ name, state }: Browser): string {
  const { mobileView, zoomPercent } = state.get();
  return buildDisplayScript(name, !mobileView, zoomPercent, Dimensions.get('window').width);
}

export const toggleView = ({ state }: Browser) =>
  state.set({ mobileView: !state.get().mobileView, reloadOnViewModeChange: true });

/** `by` −10 or 10, between half and double size. */
export const changeZoom = ({ state }: Browser, by: number) =>
  state.set({ zoomPercent: Math.min(200, Math.max(50, state.get().zoomPercent + by)) });
