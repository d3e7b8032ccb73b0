import { ComingScreen } from '@/ui/shell/coming-frame';

export default function AccountSettingsScreen() {
  return <ComingScreen title="accountSettings.title" icon="shield-checkmark-outline" />;
}
