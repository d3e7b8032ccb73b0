import { Tabs } from 'expo-router/js-tabs';
import { translate } from '@/i18n/lookup';

export default function TabLayout() {
  return (
    <Tabs screenOptions={{ headerShown: false }}>
      <Tabs.Screen name="index" options={{ title: translate('home.title') }} />
      <Tabs.Screen name="schedule" options={{ title: translate('schedule.title') }} />
      <Tabs.Screen name="explore" options={{ title: translate('explore.title') }} />
      <Tabs.Screen name="profile" options={{ title: translate('profile.title') }} />
    </Tabs>
  );
}
