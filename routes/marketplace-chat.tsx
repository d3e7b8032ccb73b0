import { ComingScreen } from '@/ui/shell/coming-frame';

export default function MarketplaceChatRedirect() {
  return <ComingScreen title="community.social.kinds.market.title" icon="chatbubbles-outline" />;
}
