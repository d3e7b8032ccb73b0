import { useFocusEffect } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';
import { useCallback, useEffect } from 'react';
import { AppState } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { Colors } from '@/ui/providers/palette';
import { useStartup } from '@/ui/providers/startup';
import { useTheme } from '@/ui/providers/theme';
import { useUnreadCount } from '@/ui/providers/unread-count';
import { useConsent } from '@/ui/shell/consent';
import { TableUpkeep } from '@/ui/timetable/table-upkeep';
import { loadStoredExplore } from '@/utils/explore/explore';
import { scheduleIdleTask } from '@/utils/shell/idle';

/** Every tab screen draws the floating tab bar itself, so the navigator draws none. */
export default function TabLayout() {
  const { t } = useLanguage();
  const { actualTheme } = useTheme();
  const { showHomePage, showExplorePage } = useStartup();
  const { refresh } = useUnreadCount();
  const { tabIconSelected, icon } = Colors[actualTheme];

  const hasAgreed = useConsent();
  // Whoever comes back from the inbox, any other screen or another app finds the mark up to date.
  useFocusEffect(
    useCallback(() => {
      if (!hasAgreed) return;
      // The tab itself is seen first.
      const first = scheduleIdleTask(() => void refresh(), 1000);
      const watch = AppState.addEventListener('change', (state) => state === 'active' && void refresh());
      return () => {
        first.cancel();
        watch.remove();
      };
    }, [hasAgreed, refresh]),
  );

  // The Efficiency tab shows its tools in its first frame then.
  useEffect(() => scheduleIdleTask(() => void loadStoredExplore(), 2000).cancel, []);

  /** A tab without a link is left out of the bar; its address still opens. */
  const unlinked = { href: null };
  return (
    <>
      <Tabs
        tabBar={() => null}
        screenLayout={({ children }) => <>{hasAgreed && children}</>}
        screenOptions={{ headerShown: false, tabBarActiveTintColor: tabIconSelected, tabBarInactiveTintColor: icon }}
      >
        <Tabs.Screen name="index" options={{ title: t('home.title'), ...(!showHomePage && unlinked) }} />
        <Tabs.Screen name="schedule" options={{ title: t('schedule.title') }} />
        <Tabs.Screen name="explore" options={{ title: t('explore.title'), ...(!showExplorePage && unlinked) }} />
        <Tabs.Screen name="profile" options={{ title: t('profile.title') }} />
      </Tabs>
      {hasAgreed && <TableUpkeep />}
    </>
  );
}
