import { ComingScreen } from '@/ui/shell/coming-frame';

export default function HelpScreen() {
  return <ComingScreen title="profile.help" icon="help-circle-outline" />;
}
