import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialDetailRouteScreen() {
  return <ComingScreen title="community.detail.title" icon="chatbubbles-outline" />;
}
