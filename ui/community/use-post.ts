import { useState } from 'react';
import { communityApi, type CommunityPost, type ReplyAnswer } from '@/api/community';
import { ensureSignedIn } from '@/utils/account/access';
import { isPostOwnedByUser } from '@/utils/community/social-posts';
import { createOnce, type Once } from '@/utils/http/lost-answer';
import type { RequestError } from '@/utils/http/request-error';
import { saved, savedList } from '@/utils/http/saved';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useComeBack } from '@/utils/shell/use-come-back';
import { useLoad } from '@/utils/shell/use-load';
import { stored } from '@/utils/storage/stored';

/** An address that names no post: there is nothing to ask for, and nothing to say of it. */
const never = new Promise<never>(() => {});

/** Nothing for a post that is taken away, so that it leaves the page as well. After any other failure it stays there. */
async function findPost(id: string): Promise<CommunityPost | undefined> {
  try {
    return (await saved(communityApi.getPostDetail(id))).data;
  } catch (error) {
    if ((error as Partial<RequestError>).response?.status === 404) return undefined;
    throw error;
  }
}

/** A post and its replies, each of which may come late or fail without the other. */
export function usePost(id: string | undefined) {
  const post = useLoad(() => (id ? findPost(id) : never), [id], { isPersonal: true });
  const replies = useLoad(() => (id ? savedList(communityApi.getComments(id)) : never), [id]);

  const isGone = !post.loading && !post.data && !post.error;

  function renew() {
    post.renew();
    replies.renew();
  }
  // The same post has two pages, one above the other: what was liked or answered there shows here.
  useComeBack(renew);

  return { id, post, replies, isGone, error: post.error ?? replies.error, renew };
}

type PostLoads = Pick<ReturnType<typeof usePost>, 'id' | 'post' | 'replies'>;

/** An answer while it is written and sent. Until the server has it, the text stays. */
export function useReply({ id, post, replies }: PostLoads) {
  const { typed, reopen } = useLeftForm<{ text: string; once: Once }>();
  const [text, setText] = useState(typed?.text ?? '');
  const [once] = useState(() => typed?.once ?? createOnce());
  const [sending, attempt] = useAttempt(undefined, () => reopen({ text, once }));

  function show({ comment, comment_count: count }: ReplyAnswer) {
    const others = replies.data?.filter((one) => one.id !== comment?.id);
    if (comment && others) replies.change(() => [comment, ...others]);
    // Where any is missing, all are asked for again: an answer got lost, or others have written meanwhile.
    const isWhole = comment && others && (count === undefined || others.length + 1 === count);
    if (!isWhole) replies.renew();
    if (count === undefined) post.renew();
    else post.change((known) => known && { ...known, stats: { ...known.stats, comments: count } });
  }

  const send = () =>
    attempt(async () => {
      const content = text.trim();
      if (!id || !content || !(await ensureSignedIn())) return;
      const me = await stored.userInfo.get();
      const answer = await once({
        write: () => communityApi.createComment(id, content),
        list: () => savedList(communityApi.getComments(id)),
        before: replies.data,
        idOf: (reply) => reply.id,
        isIt: (reply) => reply.body === content && isPostOwnedByUser(reply, me),
      });
      if (answer && !answer.data?.comment) return;
      show(answer?.data ?? {});
      setText('');
    });

  return { text, setText, sending, send };
}

export type Reply = ReturnType<typeof useReply>;
