import { communityApi, type CommunityPost } from '@/api/community';
import { ensureSignedIn } from '@/utils/account/access';
import { savedOrFound } from '@/utils/http/lost-answer';
import { saved } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';

/** Likes a post, or takes that back: the heart answers at once. `change` is that of the loaded post. */
export function useLike(change: (edit: (post?: CommunityPost) => CommunityPost | undefined) => void) {
  const [, whileSending] = useBusy();

  return ({ id, liked = false, stats: { likes = 0 } = {} }: CommunityPost) =>
    whileSending(async () => {
      if (!(await ensureSignedIn())) return;
      const show = (isLiked: boolean, count: number) =>
        change((known) => (known?.id === id ? { ...known, liked: isLiked, stats: { ...known.stats, likes: count } } : known));
      show(!liked, Math.max(0, likes + (liked ? -1 : 1)));
      try {
        const { data } = await savedOrFound(communityApi.toggleLike(id), async () => {
          const { data: post } = await saved(communityApi.getPostDetail(id));
          return !!post?.liked === liked ? undefined : { data: undefined };
        });
        if (data) show(data.liked, data.like_count);
      } catch (error) {
        show(liked, likes);
        tellFailure(error);
      }
    });
}
