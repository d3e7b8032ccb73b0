import { communityApi, type CommunityPost } from '@/api/community';
import { userApi } from '@/api/user';
import { savedList } from '@/utils/http/saved';

/** All posts that lists and author pages know of. */
export const getFeed = (): Promise<CommunityPost[]> => savedList(communityApi.getPosts({ current: 1, pageSize: 60 }));

export const getOwnPosts = (): Promise<CommunityPost[]> => savedList(userApi.getMyPosts({ page: 1, pageSize: 30 }));
