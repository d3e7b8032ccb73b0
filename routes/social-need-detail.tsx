import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialNeedDetailScreen() {
  return <ComingScreen title="community.social.kinds.need.title" icon="hand-left-outline" />;
}
