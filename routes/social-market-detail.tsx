import { SocialDetailScreen } from '@/ui/social/social-detail';

export default function SocialMarketDetailScreen() {
  return <SocialDetailScreen kind="market" />;
}
