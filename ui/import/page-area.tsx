import { View } from 'react-native';
import { BrowserPage } from '@/ui/browser/browser-page';
import { HintCard } from '@/ui/controls/hint-card';
import { Loading } from '@/ui/controls/loading';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { FORCE_SAME_WINDOW_LINKS_JS } from '@/utils/browser/same-window';
import { isSearchPage } from '@/utils/import/address';
import {
  handleLoadError,
  handleLoadStart,
  loadHint,
  probeRuntime,
  restoreView,
} from '@/utils/import/browsing';
import { handleWebViewMessage } from '@/utils/import/messages';
import { PAGE_RUNTIME } from '@/utils/import/page/runtime';
import { handleUrlInput, loadSchoolJwxtUrl } from '@/utils/import/school';
import type { OpenPage, WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';
import { LoadErrorCard } from './load-error-card';
import { SystemSelection } from './system-selection';

/** The school's page, or what is needed until it can be shown. */
export function PageArea({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const { state } = screen;
  const place = useStoreValue(state, (now) => now.place);
  const proxyState = useStoreValue(state, ({ webViewProxyState }) => webViewProxyState);
  const proxyError = useStoreValue(state, (now) => now.proxyError);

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
    <HintCard
      picture="globe-outline"
      text={t('schedule.import.manualInputPrompt')}
      action={{ title: t('schedule.import.inputUrlButton'), onPress: () => handleUrlInput(screen) }}
    />
  );
}

/** The error of a page that can't be reached safely. */
const INSECURE = -1022;

/** There's nothing to import from a search page. */
const NO_SCRIPTS: string[] = [];
const SCHOOL_SCRIPTS = [FORCE_SAME_WINDOW_LINKS_JS, PAGE_RUNTIME];

function SchoolWebView({ screen, place }: { screen: WebImport; place: OpenPage }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { state, page, webView } = screen;
  const onSearchPage = useStoreValue(state, ({ currentUrl }) => isSearchPage(currentUrl));
  const { uri, loadFailed } = place;

  return (
    <View style={styles.page}>
      <BrowserPage
        browser={screen}
        uri={uri}
        scripts={onSearchPage ? NO_SCRIPTS : SCHOOL_SCRIPTS}
        onNativeViewRef={(view) => page.holdNativeView(view)}
        style={loadFailed && styles.hidden}
        originWhitelist={['http://*', 'https://*']}
        domStorageEnabled
        renderError={() => <View />}
        onLoadStart={({ nativeEvent }) => handleLoadStart(screen, nativeEvent)}
        onLoadProgress={({ nativeEvent }) => nativeEvent.progress >= 0.95 && probeRuntime(screen)}
        onLoadEnd={() => {
          probeRuntime(screen);
          void loadHint(screen, currentLanguage);
        }}
        onError={({ nativeEvent }) => handleLoadError(screen, nativeEvent.code)}
        onNavigationStateChange={({ url }) => restoreView(screen, url)}
        onMessage={({ nativeEvent }) => handleWebViewMessage(screen, nativeEvent)}
      />
      {loadFailed && (
        <View style={styles.cover}>
          <LoadErrorCard
            screen={screen}
            description={
              loadFailed.loadErrorCode === INSECURE ? t('schedule.import.pageLoadErrorSecure') : undefined
            }
            prefersAddress
            onRetry={() => webView.current?.reload()}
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
