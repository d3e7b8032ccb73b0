import { ComingScreen } from '@/ui/shell/coming-frame';

export default function SocialTopicDetailScreen() {
  return <ComingScreen title="community.social.kinds.topic.title" icon="pricetags-outline" />;
}
