import { Redirect } from 'expo-router';
import { useStartup } from '@/ui/providers/startup';
import { ComingTab } from '@/ui/shell/coming-frame';

export default function HomeScreen() {
  const { isReady, showHomePage } = useStartup();
  // The app opens here; a student who has hidden this tab begins with the timetable.
  if (isReady && !showHomePage) return <Redirect href="/(tabs)/schedule" />;
  return <ComingTab name="index" title="home.title" icon="home-outline" />;
}
