import { useLocalSearchParams } from 'expo-router';
import { SocialDetailScreen } from '@/ui/social/social-detail';
import { normalizeSocialKind } from '@/utils/community/social-posts';

/** Only links from outside lead here; they say themselves which kind is meant. */
export default function SocialDetailRouteScreen() {
  return <SocialDetailScreen kind={normalizeSocialKind(useLocalSearchParams().kind)} />;
}
