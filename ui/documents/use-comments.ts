import { useState } from 'react';
import { documentsApi, normalizeDocumentId, type DocumentComment, type DocumentTime } from '@/api/documents';
import { useLanguage } from '@/ui/providers/language';
import { ensureSignedIn } from '@/utils/account/access';
import { Alert } from '@/utils/dialogs';
import { createOnce, type Once } from '@/utils/http/lost-answer';
import { saved } from '@/utils/http/saved';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';
import { stored } from '@/utils/storage/stored';

interface Comments {
  /** The newest first. */
  list: DocumentComment[];
  /** Of all comments, also those that aren't here yet. */
  count: number;
  hasMore: boolean;
}

const PAGE_SIZE = 20;
const PENDING = 2;

async function loadPage(id: string, last?: DocumentComment): Promise<Comments> {
  const before = last && momentOf(last.create_time);
  const { data, comment_count, has_more } = await saved(documentsApi.getComments(id, { limit: PAGE_SIZE, before }));
  const list = Array.isArray(data) ? data : [];
  return { list, count: comment_count ?? list.length, hasMore: has_more === true };
}

const momentOf = (time: DocumentTime) => (typeof time === 'object' ? time.$date : time);

const idOf = ({ _id }: DocumentComment) => normalizeDocumentId(_id);

/** What students say about a document. */
export function useComments(documentId: string) {
  const { t } = useLanguage();
  const comments = useLoad(() => loadPage(documentId), [documentId]);
  const [loadingMore, whileLoading] = useBusy();
  const { typed, reopen } = useLeftForm<{ text: string; once: Once }>();
  const [text, setText] = useState(typed?.text ?? '');
  const [once] = useState(() => typed?.once ?? createOnce());
  const [sending, attempt] = useAttempt(t('documents.commentFailed'), () => reopen({ text, once }));
  const { data, change } = comments;

  const loadMore = () =>
    whileLoading(async () => {
      const older = await loadPage(documentId, data?.list.at(-1)).catch(() => undefined);
      if (!older) return;
      change(({ list, count }) => {
        const known = new Set(list.map(idOf));
        return { list: [...list, ...older.list.filter((one) => !known.has(idOf(one)))], count, hasMore: older.hasMore };
      });
    });

  /** What wasn't taken stays in the field. */
  const send = (onSent: () => void) =>
    attempt(async () => {
      const content = text.trim();
      if (!content || !(await ensureSignedIn())) return;
      const nickname = (await stored.userInfo.get())?.nickname;
      const answer = await once({
        write: () => documentsApi.createComment(documentId, content),
        list: async () => (await loadPage(documentId)).list,
        before: data?.list,
        idOf,
        isIt: (one) => one.content === content && (one.author_nickname || undefined) === (nickname || undefined),
      });
      const { comment, comment_count } = answer?.data ?? {};
      if (comment && data) {
        change(({ list, count, hasMore }) => ({
          list: [comment, ...list.filter((one) => idOf(one) !== idOf(comment))],
          count: typeof comment_count === 'number' ? comment_count : count + 1,
          hasMore,
        }));
      } else comments.renew();
      setText('');
      onSent();
      if (comment?.status === PENDING) Alert.alert(t('documents.commentPendingTitle'), t('documents.commentPendingMessage'));
    });

  return { ...comments, loadingMore, loadMore, text, setText, sending, send };
}
