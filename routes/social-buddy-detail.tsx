import { SocialDetailScreen } from '@/ui/social/social-detail';

export default function SocialBuddyDetailScreen() {
  return <SocialDetailScreen kind="buddy" />;
}
