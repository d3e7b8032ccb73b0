import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialListScreen() {
  return <ComingScreen title="community.title" icon="people-outline" />;
}
