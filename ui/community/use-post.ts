import { useState } from 'react';
import { communityApi, type CommunityComment } from '@/api/community';
import { ensureSignedIn } from '@/utils/account/access';
import { toastError } from '@/utils/dialogs';
import type { RequestError } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';

const getReplies = async (id: string): Promise<CommunityComment[]> => {
  const { data } = await saved(communityApi.getComments(id));
  return Array.isArray(data) ? data : [];
};

/** A post and its replies, each of which may come late or fail without the other. */
export function usePost(id: string | undefined) {
  const post = useLoad(async () => (id ? communityApi.getPostDetail(id) : undefined), [id]);
  const replies = useLoad(async () => (id ? getReplies(id) : []), [id]);

  const hasAnswer = !post.loading && !post.data;
  const isGone = hasAnswer && (!post.error || (post.error as Partial<RequestError>).response?.status === 404);

  function reload() {
    post.reload();
    replies.reload();
  }

  return { post, replies, isGone, reload };
}

/** An answer while it is written and sent. Until the server has it, the text stays. */
export function useReply(postId: string | undefined, onSent: (comment: CommunityComment, count?: number) => void) {
  const [text, setText] = useState('');
  const [sending, whileSending] = useBusy();

  const send = () =>
    whileSending(async () => {
      const content = text.trim();
      if (!postId || !content || !(await ensureSignedIn())) return;
      try {
        const { data } = await saved(communityApi.createComment(postId, content));
        if (!data?.comment) return;
        onSent(data.comment, data.comment_count);
        // What was typed meanwhile belongs to the next answer.
        setText((now) => (now.trim() === content ? '' : now));
      } catch (error) {
        toastError((error as Error).message);
      }
    });

  return { text, setText, sending, send };
}

export type Reply = ReturnType<typeof useReply>;
