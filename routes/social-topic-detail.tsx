import { SocialDetailScreen } from '@/ui/social/social-detail';

export default function SocialTopicDetailScreen() {
  return <SocialDetailScreen kind="topic" />;
}
