import { useState } from 'react';
import { View } from 'react-native';
import { Loading } from '@/ui/controls/loading';
import { Screen } from '@/ui/controls/screen';
import { AppWebView } from '@/ui/controls/web-view';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { serviceAddress } from '@/utils/http/config';

/** The help article on our web site. Its links open in the same place. */
export default function HelpScreen() {
  const { t, currentLanguage } = useLanguage();
  const { isDark } = useTheme();
  const styles = useStyles();
  const [loading, setLoading] = useState(true);
  return (
    <Screen title={t('profile.faqHelp')} scroll={false}>
      <AppWebView
        source={{ uri: `${serviceAddress('helpArticleUrl')}?lang=${currentLanguage}&theme=${isDark ? 'dark' : 'light'}` }}
        originWhitelist={['http://*', 'https://*']}
        setSupportMultipleWindows={false}
        onLoadStart={() => setLoading(true)}
        onLoadEnd={() => setLoading(false)}
        onError={() => setLoading(false)}
      />
      {loading && (
        <View style={styles.cover}>
          <Loading />
        </View>
      )}
    </Screen>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  cover: {
    position: 'absolute',
    inset: 0,
    pointerEvents: 'none',
    backgroundColor: isDark ? 'rgba(28, 28, 30, 0.7)' : 'rgba(245, 245, 245, 0.7)',
  },
}));
