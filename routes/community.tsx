import { ComingScreen } from '@/ui/shell/coming-frame';

export default function CommunityScreen() {
  return <ComingScreen title="community.title" icon="people-outline" />;
}
