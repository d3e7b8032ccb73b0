import { router } from 'expo-router';
import type { CommunityPost } from '@/api/community';
import { getSocialDetailRoute, type SocialKind } from '@/utils/community/social-posts';

/** A post opens as what it was listed under. */
export const openPost = ({ id }: CommunityPost, kind: SocialKind) =>
  router.navigate({ pathname: getSocialDetailRoute(kind), params: { id } });
