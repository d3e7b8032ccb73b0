import { ComingScreen } from '@/ui/shell/coming-frame';

export default function DebugScreen() {
  return <ComingScreen title="settings.debugPageTitle" icon="bug-outline" />;
}
