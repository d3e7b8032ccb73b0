import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialMineScreen() {
  return <ComingScreen title="community.social.mine.title" icon="albums-outline" />;
}
