import { ComingScreen } from '@/ui/shell/coming-frame';

export default function WidgetSettingsScreen() {
  return <ComingScreen title="settings.widgets" icon="apps-outline" />;
}
