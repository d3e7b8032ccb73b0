import { ComingScreen } from '@/ui/shell/coming-frame';

export default function CommunityComposeScreen() {
  return <ComingScreen title="community.compose.title" icon="create-outline" />;
}
