import { ComingScreen } from '@/ui/shell/coming-frame';

export default function AboutScreen() {
  return <ComingScreen title="profile.about" icon="information-circle-outline" />;
}
