import { ComingScreen } from '@/ui/shell/coming-frame';

export default function NotificationSettingsScreen() {
  return <ComingScreen title="settings.notification" icon="notifications-outline" />;
}
