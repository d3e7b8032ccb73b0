import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SettingsScreen() {
  return <ComingScreen title="settings.title" icon="settings-outline" />;
}
