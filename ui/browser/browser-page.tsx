import { useEffect } from 'react';
import { useWindowDimensions } from 'react-native';
import { AppWebView } from '@/ui/controls/web-view';
import type { AppWebViewProps } from '@/ui/controls/web-view-props';
import { useLanguage } from '@/ui/providers/language';
import { DESKTOP_USER_AGENT, MOBILE_USER_AGENT, type Browser } from '@/utils/browser/browser';
import { buildDisplayScript } from '@/utils/browser/display';
import { navigateWebViewToUrl } from '@/utils/browser/same-window';
import { useStoreValue } from '@/utils/shell/store';

interface BrowserPageProps extends Omit<AppWebViewProps, 'ref' | 'source' | 'userAgent' | 'contentMode'> {
  browser: Browser;
  uri: string;
  /** Shows pages as the phone does by itself, whatever the toolbar says. */
  plain?: boolean;
  /** Go into every page, before its content loads and after it, beside the one for its layout and size. */
  scripts?: readonly string[];
}

/** A page of the web in the layout and size that the toolbar says. Its links stay in it. */
export function BrowserPage({
  browser,
  uri,
  plain = false,
  scripts = [],
  onNavigationStateChange,
  onMessage,
  ...rest
}: BrowserPageProps) {
  const { t } = useLanguage();
  const { state, webView, inject } = browser;
  const { width } = useWindowDimensions();
  const zoomPercent = useStoreValue(state, (now) => now.zoomPercent);
  const mobileView = useStoreValue(state, (now) => now.mobileView);
  const display = plain ? '' : buildDisplayScript(browser.name, !mobileView, zoomPercent, width);
  const injected = [display, ...scripts].join('\n');

  useEffect(() => inject(display), [inject, display]);
  useEffect(() => {
    if (!state.get().reloadOnViewModeChange) return;
    state.set({ reloadOnViewModeChange: false });
    // Servers send a phone other pages than a desktop.
    webView.current?.reload();
  }, [state, webView, mobileView]);

  return (
    <AppWebView
      ref={webView}
      source={{ uri }}
      setSupportMultipleWindows={false}
      downloadingMessage={t('explore.downloading')}
      lackPermissionToDownloadMessage={t('explore.cannotAccessStorage')}
      {...(!plain && {
        saveFormDataDisabled: true,
        // Otherwise a phone lays every page out at its own width, and the desktop's wouldn't fit.
        scalesPageToFit: !mobileView,
        contentMode: mobileView ? 'mobile' : 'desktop',
        userAgent: mobileView ? MOBILE_USER_AGENT : DESKTOP_USER_AGENT,
      })}
      injectedJavaScriptBeforeContentLoaded={injected}
      injectedJavaScript={injected}
      onOpenWindow={({ nativeEvent }) => navigateWebViewToUrl(webView, nativeEvent.targetUrl)}
      onNavigationStateChange={(navigation) => {
        const { url: currentUrl, canGoBack, canGoForward } = navigation;
        state.set({ currentUrl, canGoBack, canGoForward });
        onNavigationStateChange?.(navigation);
      }}
      onMessage={(event) => {
        // A phone tells nothing of a step in a frame, which can be taken back, too.
        const { canGoBack, canGoForward } = event.nativeEvent;
        state.set({ canGoBack, canGoForward });
        onMessage?.(event);
      }}
      {...rest}
    />
  );
}
