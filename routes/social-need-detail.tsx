import { SocialDetailScreen } from '@/ui/social/social-detail';

export default function SocialNeedDetailScreen() {
  return <SocialDetailScreen kind="need" />;
}
