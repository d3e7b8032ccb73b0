import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LoadHint } from '@/ui/controls/load-hint';
import { Loading } from '@/ui/controls/loading';
import { Screen } from '@/ui/controls/screen';
import { AppWebView, type AppWebViewHandle } from '@/ui/controls/web-view';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { serviceAddress } from '@/utils/http/config';
import { noReply } from '@/utils/http/request-error';

/** The help article on our web site. Its links open in the same place. */
export default function HelpScreen() {
  const { t, currentLanguage } = useLanguage();
  const { isDark, theme } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const article = useRef<AppWebViewHandle>(null);
  const [place, setPlace] = useState<'loading' | 'shown' | 'failed'>('loading');
  return (
    <Screen
      title={t('profile.faqHelp')}
      scroll={false}
      contentStyle={{ backgroundColor: isDark ? theme.background : theme.card, paddingBottom: insets.bottom }}
    >
      <AppWebView
        ref={article}
        source={{ uri: `${serviceAddress('helpArticleUrl')}?lang=${currentLanguage}&theme=${isDark ? 'dark' : 'light'}` }}
        originWhitelist={['http://*', 'https://*']}
        setSupportMultipleWindows={false}
        renderError={() => <View />}
        onLoadStart={() => setPlace('loading')}
        onLoadEnd={() => setPlace((last) => (last === 'failed' ? last : 'shown'))}
        onError={() => setPlace('failed')}
      />
      {place === 'loading' && (
        <View style={styles.cover}>
          <Loading />
        </View>
      )}
      {place === 'failed' && (
        <View style={styles.failed}>
          <LoadHint state={{ loading: false, error: noReply(), reload: () => article.current?.reload() }} />
        </View>
      )}
    </Screen>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  cover: {
    position: 'absolute',
    inset: 0,
    pointerEvents: 'none',
    backgroundColor: isDark ? 'rgba(28, 28, 30, 0.7)' : 'rgba(245, 245, 245, 0.7)',
  },
  failed: { position: 'absolute', inset: 0, justifyContent: 'center', backgroundColor: theme.background },
}));
