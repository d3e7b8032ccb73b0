import { communityApi, type CommunityPost } from '@/api/community';
import { saved } from '@/utils/http/saved';

/** All posts that lists and author pages know of. */
export async function getFeed(): Promise<CommunityPost[]> {
  const { data } = await saved(communityApi.getPosts({ current: 1, pageSize: 60 }));
  return Array.isArray(data) ? data : [];
}
