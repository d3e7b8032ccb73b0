import { ComingScreen } from '@/ui/shell/coming-frame';

export default function CommunityPostDetailScreen() {
  return <ComingScreen title="community.detail.title" icon="chatbubbles-outline" />;
}
