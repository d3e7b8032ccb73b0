import { documentsApi, normalizeDocumentId, type DocumentComment, type DocumentTime } from '@/api/documents';
import { useLanguage } from '@/ui/providers/language';
import { ensureSignedIn } from '@/utils/account/access';
import { Alert } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';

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
  const [sending, whileSending] = useBusy();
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

  /** `onSent` empties the field: what wasn't taken stays in it. */
  const send = (text: string, onSent: () => void) =>
    whileSending(async () => {
      if (!text.trim() || !(await ensureSignedIn())) return;
      try {
        const { data: answer } = await saved(documentsApi.createComment(documentId, text.trim()));
        const { comment, comment_count } = answer ?? {};
        change(({ list, count, hasMore }) => ({
          list: comment ? [comment, ...list] : list,
          count: typeof comment_count === 'number' ? comment_count : count + 1,
          hasMore,
        }));
        if (!data) comments.reload();
        onSent();
        if (comment?.status === PENDING) Alert.alert(t('documents.commentPendingTitle'), t('documents.commentPendingMessage'));
      } catch (error) {
        tellFailure(error, t('documents.commentFailed'));
      }
    });

  return { ...comments, loadingMore, loadMore, sending, send };
}
