import { ComingScreen } from '@/ui/shell/coming-frame';

export default function ProfileCompleteScreen() {
  return <ComingScreen title="profileComplete.title" icon="person-circle-outline" />;
}
