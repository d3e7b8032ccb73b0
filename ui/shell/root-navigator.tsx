import { DarkTheme, DefaultTheme, Stack, ThemeProvider, usePathname } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { Fragment, useEffect, useLayoutEffect, useState } from 'react';
import { AppStackHeader } from '@/ui/controls/stack-header';
import { useFont } from '@/ui/providers/font';
import { useLanguage } from '@/ui/providers/language';
import { applyPageLook, removeStartPicture } from '@/ui/providers/page-look';
import { palettes } from '@/ui/providers/palette';
import { NightTheme, useTheme } from '@/ui/providers/theme';
import { UnreadCountProvider } from '@/ui/providers/unread-count';
import { hasPrivacyConsentAsync } from '@/utils/shell/consent';
import { getFontFamilyStyle } from '@/utils/shell/fonts';
import { AfterConsent } from './after-consent';
import { ConsentContext } from './consent';
import { PrivacyConsentModal } from './privacy-consent-modal';
import { useScreenName } from './screen-name';
import { SetupHomeScreenQuickActions, SetupShortcutCallback } from './ways-in';

/** The social pages are dark whatever the student chose. */
const isNightPage = (name: string) => name.startsWith('social-');

/**
 * The stack of all screens. Until the student has agreed to the privacy notice only the agreements
 * themselves are drawn; every other screen waits, so that it can't ask the server for anything.
 */
export function RootNavigator() {
  const { t } = useLanguage();
  const { isDark, theme } = useTheme();
  const { fontFamily } = useFont();
  const [consent, setConsent] = useState<'unknown' | 'given' | 'missing'>('unknown');
  useScreenName();
  const path = usePathname();
  const readsAgreement = path.startsWith('/agreement');
  const isNight = isNightPage(path.slice(1));

  useEffect(() => {
    hasPrivacyConsentAsync().then((given) => setConsent(given ? 'given' : 'missing'));
  }, []);

  // Before anything is painted: the page's fonts come with it.
  useLayoutEffect(() => {
    applyPageLook(isNight ? palettes.night : theme, isNight || isDark);
  }, [isNight, theme, isDark]);

  useLayoutEffect(() => {
    if (consent !== 'unknown') removeStartPicture();
  }, [consent]);

  const hasAgreed = consent === 'given';
  const headerColour = isDark ? theme.background : theme.card;
  const navigationTheme = isDark ? DarkTheme : DefaultTheme;
  const headerless = { headerShown: false };
  const sheet = {
    headerShown: false,
    presentation: 'formSheet',
    // Its pages keep clear of the status bar by themselves.
    sheetShouldOverflowTopInset: true,
    contentStyle: { backgroundColor: isDark ? theme.background : '#f5f9ff' },
  } as const;
  const skins = { title: t('schedule.skinStore.title'), headerBackTitle: t('common.back') };

  return (
    <ThemeProvider
      value={{
        ...navigationTheme,
        colors: { ...navigationTheme.colors, background: theme.background, card: theme.background },
      }}
    >
      <SetupHomeScreenQuickActions enabled={hasAgreed} />
      <SetupShortcutCallback enabled={hasAgreed} />
      {hasAgreed && <AfterConsent />}
      <ConsentContext value={hasAgreed}>
        <UnreadCountProvider>
          <Stack
            screenOptions={({ route }) => ({
              title: '',
              header: (props) => <AppStackHeader {...props} />,
              headerShown: (hasAgreed || route.name === 'agreement') && !isNightPage(route.name),
              headerStyle: { backgroundColor: headerColour },
              headerTintColor: theme.text,
              headerTitleStyle: { color: theme.text, ...getFontFamilyStyle(fontFamily) },
              contentStyle: { backgroundColor: (isNightPage(route.name) ? palettes.night : theme).background },
            })}
            // The tabs hold their own screens back: a bar that came later would forget which tab was asked for.
            screenLayout={({ route, children }) => {
              const Frame = isNightPage(route.name) ? NightTheme : Fragment;
              return <Frame>{(hasAgreed || route.name === 'agreement' || route.name === '(tabs)') && children}</Frame>;
            }}
          >
            <Stack.Screen name="(tabs)" options={headerless} />
            <Stack.Screen name="login" options={headerless} />
            <Stack.Screen name="profile-complete" options={headerless} />
            <Stack.Screen name="modal" options={{ presentation: 'modal', title: 'Modal' }} />
            <Stack.Screen name="grades" options={{ animation: 'none' }} />
            <Stack.Screen name="schedule-import" options={{ ...headerless, animation: 'slide_from_bottom' }} />
            <Stack.Screen name="schedule-import-third-party" options={sheet} />
            <Stack.Screen name="schedule-import-excel" options={sheet} />
            <Stack.Screen name="schedule-import-image" options={sheet} />
            <Stack.Screen name="community" options={headerless} />
            <Stack.Screen name="community-compose" options={headerless} />
            <Stack.Screen name="community-post-detail" options={headerless} />
            <Stack.Screen name="documents" options={headerless} />
            <Stack.Screen name="file-open" options={headerless} />
            <Stack.Screen name="partner/schedule" options={headerless} />
            <Stack.Screen name="skin-store" options={skins} />
            <Stack.Screen name="skin-detail" options={skins} />
            <Stack.Screen
              name="my-documents"
              options={{ title: t('documents.myDocuments'), headerBackTitle: t('common.back') }}
            />
            <Stack.Screen
              name="+not-found"
              options={{ title: t('notFound.title'), headerBackTitle: t('common.back') }}
            />
          </Stack>
        </UnreadCountProvider>
      </ConsentContext>
      {consent === 'missing' && !readsAgreement && <PrivacyConsentModal onAccepted={() => setConsent('given')} />}
      <StatusBar style={isDark || isNight ? 'light' : 'dark'} />
    </ThemeProvider>
  );
}
