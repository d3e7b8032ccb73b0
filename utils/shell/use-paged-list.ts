import { useEffect, useEffectEvent, useState } from 'react';
import { PATIENCE } from '@/utils/http/config';
import { type ApiResponse, noReply } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { tokenManager } from '@/utils/http/session';
import { tellFailure } from './tell-failure';
import { type LoadDeps, type LoadOptions, useLoadKey, useNewSession } from './use-load';

/** A page as the server gives it; `total` counts the whole list. Without it, a page that isn't full is the last. */
export type PageReply<Item> = Pick<ApiResponse<Item[] | undefined>, 'success' | 'data' | 'total'>;

interface PagedListOptions<Item> extends Pick<LoadOptions, 'needsAccount'> {
  /** A filter or a search: with another one it is another list. */
  deps?: LoadDeps;
  /** No record stands in the list twice, though the server's pages move on while they are read. */
  idOf: (item: Item) => string;
  pageSize?: number;
}

interface Question {
  /** From 1. */
  page: number;
  /** Goes on where the list ends, instead of beginning anew. */
  more: boolean;
  /** Asked for by the student, who sees the list already and would not notice a failure. */
  tells?: boolean;
  /** What the page before it held, when that was nothing new. */
  known?: string;
}

interface State<Item> {
  key: string;
  /** What is on its way. The answer to any other question comes too late. */
  asked?: Question;
  /** Its first page takes so long that another try is offered. */
  isLate?: boolean;
  /** Nothing until the first page is there. */
  items?: Item[];
  total?: number;
  /** The page that follows, when there is one. */
  next: number;
  hasMore: boolean;
  /** The student has come to the end, and the page that follows hasn't. */
  isAtEnd?: boolean;
  failed?: Question & { error: unknown };
  guest?: boolean;
}

const FIRST: Question = { page: 1, more: false };

const begin = (key: string) => ({ key, asked: { ...FIRST }, next: 1, hasMore: false });

interface Page<Item> {
  found: Item[];
  count?: number;
}

/** `null` for a guest. */
async function fetchPage<Item>(load: () => Promise<PageReply<Item>>, needsAccount: boolean): Promise<Page<Item> | null> {
  if (needsAccount && !(await tokenManager.getToken())) return null;
  const { data, total } = await saved(load());
  const found = data ?? [];
  if (!Array.isArray(found)) throw noReply();
  return { found, count: total };
}

function addPage<Item>(
  last: State<Item>,
  { page, more, known: knownPage }: Question,
  { found, count }: Page<Item>,
  idOf: (item: Item) => string,
  pageSize: number,
): State<Item> {
  const before = (more && last.items) || [];
  const known = new Set(before.map(idOf));
  const fresh = found.filter((item) => !known.has(idOf(item)) && known.add(idOf(item)));
  const all = [...before, ...fresh];
  const next = page + 1;
  const isNews = fresh.length > 0;
  const held = found.map(idOf).sort().join(' ');
  // Some servers answer with their last page for ever.
  const isOver = found.length === 0 || (!isNews && held === knownPage);
  const hasMore = !isOver && (count === undefined ? found.length >= pageSize : all.length < count);
  // After a deletion, and with new records at the top, pages may hold nothing but known ones: what follows is further on.
  const goesOn = more && hasMore && !isNews;
  const asked = goesOn ? { page: next, more, known: held } : undefined;
  return { ...last, items: all, total: count, next, hasMore, isAtEnd: last.isAtEnd && !more, asked };
}

/**
 * `useLoad` for a list that comes page by page. `PagedList` draws it.
 *
 *     const inbox = usePagedList((page, pageSize) => userApi.getNotifications({ page, pageSize }), {
 *       idOf: (message) => message.id,
 *       needsAccount: true,
 *     });
 *
 * A failure is told once: by the list, or by an alert where the list goes on showing what it has.
 */
export function usePagedList<Item>(
  load: (page: number, pageSize: number) => Promise<PageReply<Item>>,
  { deps = [], idOf, pageSize = 20, needsAccount = false }: PagedListOptions<Item>,
) {
  const key = useLoadKey(deps, needsAccount);
  const [state, setState] = useState<State<Item>>(() => begin(key));
  if (state.key !== key) setState(begin(key));
  const { asked, items, total, hasMore, failed, isLate = false, guest = false } = state;

  const ask = useEffectEvent((question: Question) => {
    const settle = (change: (last: State<Item>) => State<Item>) =>
      setState((last) => {
        if (last.asked !== question) return last;
        const now = change({ ...last, asked: undefined, isLate: false });
        // A list that has begun anew doesn't hear of its end once more: who stands there already waits for the next page.
        return !question.more && now.isAtEnd && now.hasMore ? { ...now, asked: { page: now.next, more: true } } : now;
      });
    const patience = setTimeout(() => {
      setState((last) => (last.asked === question && !last.items ? { ...last, isLate: true } : last));
    }, PATIENCE);
    fetchPage(() => load(question.page, pageSize), needsAccount)
      .finally(() => clearTimeout(patience))
      .then(
        (found) =>
          settle((last) => (found ? addPage(last, question, found, idOf, pageSize) : { ...last, guest: true })),
        (error) => {
          if (question.tells) tellFailure(error);
          settle((last) => ({ ...last, failed: { ...question, error } }));
        },
      );
  });

  useEffect(() => {
    if (asked) ask(asked);
  }, [asked]);

  /** Asks for the first page again; what is there stays until it has come. */
  const askAnew = (tells: boolean) =>
    setState((last) => ({
      ...last,
      failed: undefined,
      isLate: false,
      guest: false,
      asked: { ...FIRST, tells: tells && !!last.items },
    }));
  const reload = () => askAnew(true);
  const renew = () => askAnew(false);
  useNewSession(() => (needsAccount || failed?.more === false) && renew());

  /** Asks for the next page, unless it is on its way. While the list begins anew, it follows that. */
  const loadMore = () =>
    setState((last) => {
      if (!last.hasMore) return last;
      const now = { ...last, isAtEnd: true };
      return last.asked ? now : { ...now, failed: undefined, asked: { page: last.next, more: true } };
    });

  /** Shows what the server has agreed to: a record read, changed or deleted. */
  const change = (edit: (items: Item[]) => Item[]) =>
    setState((last) => {
      if (!last.items) return last;
      const kept = edit(last.items);
      const removed = last.items.length - kept.length;
      // On the server the later records have moved up, into the page where the gap is.
      const next = removed > 0 ? Math.min(last.next, Math.floor(kept.length / pageSize) + 1) : last.next;
      const follows = last.asked ? last.asked.more : last.hasMore && kept.length === 0;
      return {
        ...last,
        items: kept,
        total: last.total === undefined ? undefined : Math.max(0, last.total - removed),
        next,
        // An answer on its way doesn't know of the change yet.
        asked: follows ? { page: next, more: true } : last.asked && { ...FIRST },
      };
    });

  return {
    data: items,
    total,
    loading: !!asked && !asked.more && !isLate,
    error: isLate ? noReply(true) : failed && !failed.more ? failed.error : undefined,
    guest,
    hasMore,
    loadingMore: !!asked?.more,
    moreFailed: !!failed?.more,
    reload,
    renew,
    loadMore,
    change,
  };
}

export type PagedListLoad<Item> = ReturnType<typeof usePagedList<Item>>;
