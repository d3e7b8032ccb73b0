import { useState } from 'react';
import { communityApi, type CommunityPost } from '@/api/community';
import { ensureSignedIn } from '@/utils/account/access';
import { createLike, type Like } from '@/utils/community/like';
import { savedOrFound } from '@/utils/http/lost-answer';
import { saved } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';

const likeOf = ({ liked = false, stats = {} }: CommunityPost): Like => ({ liked, count: stats.likes ?? 0 });

async function send(id: string, liked: boolean): Promise<Like | undefined> {
  const answer = await savedOrFound(communityApi.toggleLike(id), async () => {
    const { data } = await saved(communityApi.getPostDetail(id));
    return data && likeOf(data).liked === liked ? likeOf(data) : undefined;
  });
  if ('count' in answer) return answer;
  return answer.data && { liked: answer.data.liked, count: answer.data.like_count };
}

/** Likes a post, or takes that back. `change` is that of the loaded post. */
export function useLike(change: (edit: (post?: CommunityPost) => CommunityPost | undefined) => void) {
  const [toggle] = useState(createLike);

  return async (post: CommunityPost) => {
    if (!(await ensureSignedIn())) return;
    const show = ({ liked, count }: Like) =>
      change((known) => (known?.id === post.id ? { ...known, liked, stats: { ...known.stats, likes: count } } : known));
    await toggle({ shown: likeOf(post), send: (liked) => send(post.id, liked), show }).catch(tellFailure);
  };
}
