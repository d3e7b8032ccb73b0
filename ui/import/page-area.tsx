import { useWindowDimensions, View } from 'react-native';
import { Empty } from '@/ui/controls/empty';
import { Loading } from '@/ui/controls/loading';
import { AppWebView } from '@/ui/controls/web-view';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { isSearchPage } from '@/utils/import/address';
import {
  handleLoadError,
  handleLoadStart,
  handleNavigationStateChange,
  loadHint,
  probeRuntime,
} from '@/utils/import/browsing';
import { handleWebViewMessage } from '@/utils/import/messages';
import { buildDisplayScript } from '@/utils/import/page/display';
import { PAGE_RUNTIME } from '@/utils/import/page/runtime';
import { handleUrlInput, loadSchoolJwxtUrl } from '@/utils/import/school';
import type { OpenPage, WebImport } from '@/utils/import/web-import';
import { FORCE_SAME_WINDOW_LINKS_JS, navigateWebViewToUrl } from '@/utils/shell/same-window';
import { LoadErrorCard } from './load-error-card';
import { SystemSelection } from './system-selection';

/** The school's page, or what is needed until it can be shown. */
export function PageArea({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const { state } = screen;
  const place = state.useValue((now) => now.place);
  const proxyState = state.useValue(({ webViewProxyState }) => webViewProxyState);
  const proxyError = state.useValue((now) => now.proxyError);

  const isWaiting = proxyState === 'starting' && !(place.at === 'page' && place.loadStarted);
  if (place.at === 'loadingSchool' || isWaiting) return <Loading text={t('schedule.import.loadingUrl')} />;
  if (place.at === 'systemSelection') return <SystemSelection screen={screen} />;
  if (place.at === 'schoolFailed') {
    const retry = () => void loadSchoolJwxtUrl(screen);
    return <LoadErrorCard screen={screen} title={t('schedule.import.loadUrlFailed')} onRetry={retry} />;
  }
  if (proxyState === 'error') {
    const retry = () => state.set({ proxyRetryCount: state.get().proxyRetryCount + 1 });
    return <LoadErrorCard screen={screen} description={proxyError} onRetry={retry} />;
  }
  if (place.at === 'page') return <SchoolWebView key={place.webViewGeneration} screen={screen} place={place} />;
  return (
    <Empty
      icon="globe-outline"
      text={t('schedule.import.manualInputPrompt')}
      action={{ title: t('schedule.import.inputUrlButton'), onPress: () => handleUrlInput(screen) }}
    />
  );
}

const MOBILE_USER_AGENT =
  'Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/151.0.0.0 Mobile Safari/537.36';
const DESKTOP_USER_AGENT =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/151.0.0.0 Safari/537.36';

/** The error of a page that can't be reached safely. */
const INSECURE = -1022;

function SchoolWebView({ screen, place }: { screen: WebImport; place: OpenPage }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { state, page } = screen;
  const mobileView = state.useValue((now) => now.mobileView);
  const zoomPercent = state.useValue((now) => now.zoomPercent);
  const onSearchPage = state.useValue(({ currentUrl }) => isSearchPage(currentUrl));
  const display = buildDisplayScript(!mobileView, zoomPercent, useWindowDimensions().width);
  const scripts = onSearchPage ? display : [display, PAGE_RUNTIME, FORCE_SAME_WINDOW_LINKS_JS].join('\n');
  const { uri, loadFailed } = place;

  return (
    <View style={styles.page}>
      <AppWebView
        ref={(view) => page.holdWebView(view)}
        onNativeViewRef={(view) => page.holdNativeView(view)}
        source={{ uri }}
        style={loadFailed && styles.hidden}
        originWhitelist={['http://*', 'https://*']}
        domStorageEnabled
        saveFormDataDisabled
        setSupportMultipleWindows={false}
        scalesPageToFit={false}
        contentMode={mobileView ? 'mobile' : 'desktop'}
        userAgent={mobileView ? MOBILE_USER_AGENT : DESKTOP_USER_AGENT}
        injectedJavaScriptBeforeContentLoaded={scripts}
        injectedJavaScript={scripts}
        renderError={() => <View />}
        onOpenWindow={({ nativeEvent }) => navigateWebViewToUrl(page.webView, nativeEvent.targetUrl)}
        onLoadStart={() => handleLoadStart(screen)}
        onLoadProgress={({ nativeEvent }) => nativeEvent.progress >= 0.95 && probeRuntime(screen)}
        onLoadEnd={() => {
          probeRuntime(screen);
          void loadHint(screen, currentLanguage);
        }}
        onError={({ nativeEvent }) => handleLoadError(screen, nativeEvent.code)}
        onNavigationStateChange={(navigation) => handleNavigationStateChange(screen, navigation)}
        onMessage={({ nativeEvent }) => handleWebViewMessage(screen, nativeEvent)}
      />
      {loadFailed && (
        <View style={styles.cover}>
          <LoadErrorCard
            screen={screen}
            description={
              loadFailed.loadErrorCode === INSECURE ? t('schedule.import.pageLoadErrorSecure') : undefined
            }
            onRetry={() => page.webView.current?.reload()}
          />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  page: { flex: 1 },
  hidden: { opacity: 0 },
  cover: { position: 'absolute', inset: 0, backgroundColor: theme.background },
}));
