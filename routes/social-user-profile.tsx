import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialUserProfileScreen() {
  return <ComingScreen title="profile.title" icon="person-outline" />;
}
