import { Tabs } from 'expo-router/js-tabs';
import { useLanguage } from '@/ui/providers/language';
import { Colors } from '@/ui/providers/palette';
import { useStartup } from '@/ui/providers/startup';
import { useTheme } from '@/ui/providers/theme';

/** Every tab screen draws the floating tab bar itself, so the navigator draws none. */
export default function TabLayout() {
  const { t } = useLanguage();
  const { actualTheme } = useTheme();
  const { showHomePage, showExplorePage } = useStartup();
  const { tabIconSelected, icon } = Colors[actualTheme];

  /** A tab without a link is left out of the bar; its address still opens. */
  const unlinked = { href: null };
  return (
    <Tabs
      tabBar={() => null}
      screenOptions={{ headerShown: false, tabBarActiveTintColor: tabIconSelected, tabBarInactiveTintColor: icon }}
    >
      <Tabs.Screen name="index" options={{ title: t('home.title'), ...(!showHomePage && unlinked) }} />
      <Tabs.Screen name="schedule" options={{ title: t('schedule.title') }} />
      <Tabs.Screen name="explore" options={{ title: t('explore.title'), ...(!showExplorePage && unlinked) }} />
      <Tabs.Screen name="profile" options={{ title: t('profile.title') }} />
    </Tabs>
  );
}
