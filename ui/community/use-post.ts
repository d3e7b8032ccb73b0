import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { communityApi, type CommunityComment } from '@/api/community';
import { ensureSignedIn } from '@/utils/account/access';
import type { RequestError } from '@/utils/http/request-error';
import { saved, savedList } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';

/** An address that names no post: there is nothing to ask for, and nothing to say of it. */
const never = new Promise<never>(() => {});

/** A post and its replies, each of which may come late or fail without the other. */
export function usePost(id: string | undefined) {
  const post = useLoad(() => (id ? communityApi.getPostDetail(id) : never), [id]);
  const replies = useLoad(() => (id ? savedList(communityApi.getComments(id)) : never), [id]);

  const hasAnswer = !post.loading && !post.data;
  const isGone = hasAnswer && (!post.error || (post.error as Partial<RequestError>).response?.status === 404);

  function reload() {
    post.reload();
    replies.reload();
  }

  /** Shows an answer that the server has just taken. Where the others are still missing, they are asked for again. */
  const addReply = (sent: CommunityComment) =>
    replies.data ? replies.change((known) => [sent, ...known]) : replies.reload();

  return { post, replies, isGone, reload, addReply };
}

/** An answer while it is written and sent. Until the server has it, the text stays. */
export function useReply(postId: string | undefined, onSent: (comment: CommunityComment, count?: number) => void) {
  const [text, setText] = useState('');
  const [sending, whileSending] = useBusy();
  const navigation = useNavigation();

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
        // Who has gone on meanwhile isn't bothered with it.
        if (navigation.isFocused()) tellFailure(error, (error as Error).message);
      }
    });

  return { text, setText, sending, send };
}

export type Reply = ReturnType<typeof useReply>;
