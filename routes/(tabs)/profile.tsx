import { ComingTab } from '@/ui/shell/coming-frame';

export default function ProfileScreen() {
  return <ComingTab name="profile" title="profile.title" icon="person-outline" />;
}
