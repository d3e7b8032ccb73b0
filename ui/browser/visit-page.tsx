import { ActivityIndicator, View, type StyleProp, type ViewStyle } from 'react-native';
import { Button } from '@/ui/controls/button';
import { HintCard } from '@/ui/controls/hint-card';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { AD_REQUEST_BLOCKER_JS } from '@/utils/browser/ads';
import { BLOB_SAVE_ON_HOLD_JS } from '@/utils/browser/blobs';
import { EDGE_SWIPE_JS, SWIPED_BACK } from '@/utils/browser/edge-swipe';
import { downloadAndOpen } from '@/utils/browser/page-files';
import { FORCE_SAME_WINDOW_LINKS_JS } from '@/utils/browser/same-window';
import { withoutSession } from '@/utils/browser/session-address';
import {
  handleBrowserLoadRequest,
  handleHttpError,
  handleLoadError,
  handleLoadStart,
  handleNavigation,
  handlePageMessage,
  openWindowInPlace,
  readPageMessage,
  retryPage,
  type PageLoadError,
  type PageMessage,
  type Visit,
} from '@/utils/browser/visit';
import { Alert } from '@/utils/dialogs';
import { openInBrowser } from '@/utils/shell/open-outside';
import { useStoreValue } from '@/utils/shell/store';
import { BrowserPage } from './browser-page';
import { PageErrorCard } from './page-error-card';

const SCRIPTS = [AD_REQUEST_BLOCKER_JS, FORCE_SAME_WINDOW_LINKS_JS, BLOB_SAVE_ON_HOLD_JS, EDGE_SWIPE_JS];

interface VisitPageProps {
  visit: Visit;
  uri: string;
  /** Shows pages as the phone does, without tools for their size and layout. */
  plain?: boolean;
  /** Says no to addresses that the page must not lead to. */
  mayFollow?: (address: string) => boolean;
  /** Messages that only some pages may send. */
  onPageMessage?: (message: PageMessage, sender: string) => void;
  /** By the swipe from the left edge. */
  onBack: () => void;
  /** For pages that are made to lie on the app's own ground. Any other may write in black and name no ground at all. */
  clear?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The page of a visit, with what is said in its place when it can't be shown. */
export function VisitPage({
  visit,
  uri,
  plain = false,
  mayFollow,
  onPageMessage,
  onBack,
  clear = false,
  style,
}: VisitPageProps) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const styles = useStyles();
  const error = useStoreValue(visit.state, (now) => now.error);
  const busy = useStoreValue(visit.state, (now) => now.busy);
  const loading = useStoreValue(visit.state, (now) => now.loading);
  const proxy = useStoreValue(visit.state, (now) => now.proxy);

  if (!uri) return <HintCard picture="link-outline" text={t('explore.invalidUrl')} />;
  return (
    <View style={[styles.page, clear && styles.clear, style]}>
      {proxy === 'ready' && (
        <BrowserPage
          browser={visit}
          uri={uri}
          plain={plain}
          scripts={SCRIPTS}
          style={clear && styles.clear}
          originWhitelist={['http://*', 'https://*', 'blob:*']}
          mixedContentMode="never"
          domStorageEnabled
          pullToRefreshEnabled
          refreshControlLightMode={!isDark}
          renderError={() => <View />}
          onLoadStart={({ nativeEvent }) => handleLoadStart(visit, nativeEvent)}
          onLoadEnd={() => visit.state.set({ loading: false })}
          onError={({ nativeEvent }) => handleLoadError(visit, nativeEvent)}
          onHttpError={({ nativeEvent }) => handleHttpError(visit, nativeEvent)}
          onNavigationStateChange={(navigation) => handleNavigation(visit, navigation)}
          onShouldStartLoadWithRequest={(request) => handleBrowserLoadRequest(visit, request, mayFollow)}
          onOpenWindow={({ nativeEvent }) => openWindowInPlace(visit, nativeEvent.targetUrl)}
          onFileDownload={({ nativeEvent }) => void downloadAndOpen(visit, nativeEvent.downloadUrl)}
          onMessage={({ nativeEvent }) => {
            const message = readPageMessage(nativeEvent.data);
            if (!message) return;
            if (message.type === SWIPED_BACK) return onBack();
            handlePageMessage(visit, message);
            onPageMessage?.(message, nativeEvent.url);
          }}
        />
      )}
      {error && <VisitError visit={visit} uri={uri} error={error} />}
      {!error && (busy || proxy === 'starting' || (plain && loading)) && (
        <View style={styles.veil} role="status">
          <ActivityIndicator size="large" color="#1677FF" />
          {(busy || proxy === 'starting') && (
            <Text variant="secondary">{t(busy ? 'explore.downloading' : 'common.loading')}</Text>
          )}
        </View>
      )}
    </View>
  );
}

function VisitError({ visit, uri, error }: Pick<VisitPageProps, 'visit' | 'uri'> & { error: PageLoadError }) {
  const { t } = useLanguage();
  const { state } = visit;
  const currentUrl = useStoreValue(state, (now) => now.currentUrl);
  const busy = useStoreValue(state, (now) => now.busy);

  const { type, statusCode, description } = error;
  const reason = description || t('explore.checkNetworkAndRetry');
  const address = withoutSession(error.url || currentUrl || uri);

  async function openOutside() {
    if (!(await openInBrowser(address))) Alert.alert(t('explore.cannotOpen'), t('common.pleaseRetryLater'));
  }

  return (
    <PageErrorCard
      title={t(type === 'http' ? 'explore.pageRequestFailed' : 'explore.pageLoadFailed')}
      description={statusCode ? `HTTP ${statusCode} · ${reason}` : reason}
      address={address}
    >
      <Button title={t('common.retry')} disabled={busy} onPress={() => retryPage(visit)} />
      <Button
        title={t('explore.loginStateDownload')}
        variant="secondary"
        disabled={busy}
        onPress={() => void openOutside()}
      />
    </PageErrorCard>
  );
}

const useStyles = makeStyles((theme) => ({
  page: { flex: 1, backgroundColor: theme.card },
  clear: { backgroundColor: 'transparent' },
  veil: {
    position: 'absolute',
    inset: 0,
    gap: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: `${theme.card}b3`,
    pointerEvents: 'none',
  },
}));
