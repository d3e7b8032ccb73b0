import * as ScreenOrientation from 'expo-screen-orientation';
import * as SplashScreen from 'expo-splash-screen';
import * as SystemUI from 'expo-system-ui';
import { useEffect } from 'react';
import { Platform, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { loadIcons } from '@/ui/controls/icon';
import { FontProvider } from '@/ui/providers/font';
import { LanguageProvider } from '@/ui/providers/language';
import { StartupProvider } from '@/ui/providers/startup';
import { ThemeProvider, useTheme } from '@/ui/providers/theme';
import { CleanupInvalidAvatarData, CleanupLegacyWebViewPasswords } from '@/ui/shell/clean-ups';
import { AndroidAlertHost } from '@/ui/shell/dialog-host';
import { RootErrorScreen, ScreenErrorScreen } from '@/ui/shell/error-screens';
import { RootNavigator } from '@/ui/shell/root-navigator';
import { useSecondTapGuard } from '@/ui/shell/second-tap';
import { TourGuideProvider } from '@/ui/shell/tour-guide';
import '@/utils/shell/browser-back';

SplashScreen.preventAutoHideAsync().catch(() => {});
// Without them now, the first one drawn asks again.
void loadIcons();

export { RootErrorScreen as ErrorBoundary };

export const unstable_settings = {
  /** A screen opened by a link has the tabs beneath it. */
  anchor: '(tabs)',
  /** A broken screen leaves the rest of the app usable. */
  screenErrorBoundary: ScreenErrorScreen,
};

/** Language, theme and font are read one after another; until then the splash screen stays. */
export default function RootLayout() {
  return (
    <GestureHandlerRootView style={{ flex: 1, backgroundColor: Platform.OS === 'web' ? undefined : '#f5f5f5' }}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <LanguageProvider>
          <ThemeProvider>
            <FontProvider>
              <RootLayoutContent />
            </FontProvider>
          </ThemeProvider>
        </LanguageProvider>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

function RootLayoutContent() {
  const { background } = useTheme().theme;
  const guard = useSecondTapGuard();

  useEffect(() => {
    if (Platform.OS === 'web') return;
    ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP).catch((error) =>
      console.warn('The screen could not be kept upright:', error),
    );
  }, []);

  useEffect(() => {
    SystemUI.setBackgroundColorAsync(background).catch(() => {});
  }, [background]);

  return (
    <View {...guard} style={{ flex: 1, backgroundColor: background }} onLayout={SplashScreen.hide}>
      <TourGuideProvider>
        <StartupProvider>
          <CleanupInvalidAvatarData />
          <CleanupLegacyWebViewPasswords />
          <RootNavigator />
          <AndroidAlertHost />
        </StartupProvider>
      </TourGuideProvider>
    </View>
  );
}
