import { LinearGradient } from 'expo-linear-gradient';
import { router, Stack, useGlobalSearchParams, usePathname } from 'expo-router';
import { useEffect } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { WITHOUT_GROUND } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { afterOpenForms } from '@/utils/shell/leave-question';

/** Closes everything above the tabs. A wrong link may have led here from a form. */
const goHome = () => afterOpenForms(() => router.dismissTo('/(tabs)'));

export default function NotFoundScreen() {
  const { t } = useLanguage();
  const { isDark, theme } = useTheme();
  const styles = useStyles();
  const path = usePathname();
  const params = useGlobalSearchParams();
  const { code, state, error } = params;
  const names = Object.keys(params).join(', ');

  // The answer of a sign-in service belongs to the sign-in, not to a page.
  const isSignInAnswer =
    path.includes('oauth-callback') || [code, state, error].some((value) => typeof value === 'string');
  useEffect(() => {
    if (!isSignInAnswer) return;
    const timer = setTimeout(goHome, 0);
    return () => clearTimeout(timer);
  }, [isSignInAnswer]);

  // The values may be secrets: the code of a sign-in ends here.
  useEffect(() => {
    console.warn(`[not-found] ${path} (${names || 'no parameters'}), way back: ${router.canGoBack()}`);
  }, [path, names]);

  return (
    <LinearGradient
      colors={isDark ? [theme.background, theme.background] : ['#e3f2fd', '#f0f4ff', '#fafbff', '#f5f9ff']}
      style={styles.page}
    >
      <Stack.Screen options={WITHOUT_GROUND} />
      <View style={styles.sky}>
        <View style={styles.trail}>
          {[4, 5, 6, 7].map((size) => (
            <View key={size} style={[styles.dot, { width: size, height: size }]} />
          ))}
        </View>
        <Icon name="paper-plane" size={56} color="brand" />
      </View>
      <Text variant="title" role="heading" style={styles.text}>
        {t('notFound.cuteTitle')}
      </Text>
      <Text variant="secondary" style={styles.text}>
        {t('notFound.hint')}
      </Text>
      <View style={styles.buttons}>
        <Button
          title={t('notFound.goBack')}
          variant="secondary"
          onPress={() => (router.canGoBack() ? router.back() : goHome())}
        />
        <Button title={t('notFound.home')} onPress={goHome} />
      </View>
    </LinearGradient>
  );
}

const useStyles = makeStyles((theme) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24 },
  sky: {
    width: 152,
    height: 152,
    borderRadius: 76,
    marginBottom: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.card,
  },
  trail: {
    position: 'absolute',
    left: 26,
    bottom: 34,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 5,
    transform: [{ rotate: '-38deg' }],
  },
  dot: { borderRadius: 4, backgroundColor: theme.brand, opacity: 0.45 },
  text: { textAlign: 'center', maxWidth: 320 },
  buttons: { marginTop: 24, gap: 12, width: '100%', maxWidth: 280 },
}));
