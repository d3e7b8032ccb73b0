import { communityApi, type CommunityPost } from '@/api/community';
import { userApi } from '@/api/user';
import { savedList } from '@/utils/http/saved';
import { createStore } from '@/utils/shell/store';

/** Posts of this student's since the start: each is missing in the lists that are loaded. */
export const published = createStore({ count: 0 });

/** All posts that lists and author pages know of. */
export const getFeed = (): Promise<CommunityPost[]> => savedList(communityApi.getPosts({ current: 1, pageSize: 60 }));

export const getOwnPosts = (): Promise<CommunityPost[]> => savedList(userApi.getMyPosts({ page: 1, pageSize: 30 }));
