import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialMarketDetailScreen() {
  return <ComingScreen title="community.social.kinds.market.title" icon="pricetag-outline" />;
}
