import { ComingScreen } from '@/ui/shell/coming-frame';

export default function AppleWatchSettingsScreen() {
  return <ComingScreen title="appleWatch.title" icon="watch-outline" />;
}
