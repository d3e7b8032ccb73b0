import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialBuddyDetailScreen() {
  return <ComingScreen title="community.social.kinds.buddy.title" icon="people-outline" />;
}
