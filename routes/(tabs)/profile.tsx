import { ComingTab } from '@/ui/shell/coming-frame';

export default function ProfileScreen() {
  return <ComingTab title="profile.title" icon="person-outline" />;
}
