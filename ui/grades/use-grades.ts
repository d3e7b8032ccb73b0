import { router, useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { gradesApi, type GradeOverview, type GradeRecord } from '@/api/grades';
import { useLanguage } from '@/ui/providers/language';
import { deleted } from '@/utils/http/lost-answer';
import { RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useComeBack } from '@/utils/shell/use-come-back';
import { useLoad } from '@/utils/shell/use-load';

const PAGE = 100;

interface Grades {
  records: GradeRecord[];
  overviews: GradeOverview[];
  total: number;
  /** The last page of the list that was asked for. */
  page: number;
  hasMore: boolean;
  /** The record that the address named. */
  asked?: string;
  /** Absent when there are no grades, and while the next record takes the place of a deleted one. */
  current?: GradeRecord;
}

async function loadList(page: number) {
  const { data, overviews, total } = await saved(gradesApi.getRecords(page, PAGE));
  const records = Array.isArray(data) ? data : [];
  return { records, overviews: overviews ?? [], total, isLast: records.length < PAGE };
}

async function loadRecord(id: string) {
  const reply = await saved(gradesApi.getRecord(id));
  // A yes without a record would leave the page waiting for one.
  if (!reply.data) throw new RequestError('', { data: reply });
  return reply.data;
}

async function loadGrades(wanted: string | undefined): Promise<Grades> {
  const { records, overviews, total = records.length, isLast } = await loadList(1);
  const first = records[0]?._id;
  const list = { asked: wanted, records, overviews, total, page: 1, hasMore: !isLast && records.length < total };
  if (!first) return list;
  const target = wanted || first;
  try {
    return { ...list, current: await loadRecord(target) };
  } catch (error) {
    const { response } = error as RequestError;
    // It may be deleted by now. Without an answer nobody knows.
    if (!response || isSignedOut(error) || first === target) throw error;
    return { ...list, current: await loadRecord(first) };
  }
}

/** The saved grades, and the record that the address names: without one, the newest. */
export function useGrades(recordId: string | undefined) {
  const { t, currentLanguage } = useLanguage();
  const isFocused = useIsFocused();
  const grades = useLoad(() => loadGrades(recordId), [], { needsAccount: true });
  const { data, loading, error, renew, change } = grades;
  const [loadingMore, attemptMore] = useAttempt({ title: t('common.loadFailed'), otherwise: t('grade.loadMoreFailed') });
  const [removing, attemptToRemove] = useAttempt({ title: t('grade.deleteFailed'), otherwise: t('common.retryLater') });
  const shown = data?.current?._id;

  useComeBack(renew, currentLanguage);

  const asked = useRef(recordId);
  const follow = useEffectEvent(() => {
    const isAnother = asked.current !== recordId;
    asked.current = recordId;
    if (isAnother && recordId && (loading || shown !== recordId)) renew();
  });
  useEffect(() => follow(), [recordId]);

  const explain = useEffectEvent(() => {
    if (isFocused) tellFailure(error, { title: t('common.loadFailed'), otherwise: t('grade.loadHistoryFailed') });
  });
  useEffect(() => {
    if (error) explain();
  }, [error]);

  // The address named a record that is gone.
  const isGone = !!recordId && data?.asked === recordId && !!shown && shown !== recordId;
  useEffect(() => {
    if (isGone) router.setParams({ recordId: shown });
  }, [isGone, shown]);

  /** Loads the record; the same one again after a failure. */
  function show(id: string | undefined) {
    if (id === recordId) renew();
    else router.setParams({ recordId: id });
  }

  const loadMore = () =>
    attemptMore(async () => {
      const page = (data?.page ?? 0) + 1;
      const { records, total, isLast } = await loadList(page);
      change((last) => {
        // The list began anew meanwhile.
        if (last.page !== page - 1) return last;
        const known = new Set(last.records.map(({ _id }) => _id));
        const all = [...last.records, ...records.filter(({ _id }) => !known.has(_id))];
        const count = total ?? last.total;
        return { ...last, records: all, total: count, page, hasMore: !isLast && all.length < count };
      });
    });

  const remove = ({ _id }: GradeRecord) =>
    attemptToRemove(async () => {
      await deleted(gradesApi.deleteRecord(_id), () => gradesApi.getRecord(_id));
      const without = (records: GradeRecord[]) => records.filter((one) => one._id !== _id);
      change(({ current, ...last }) => ({
        ...last,
        records: without(last.records),
        total: last.total - 1,
        current: current?._id === _id ? undefined : current,
      }));
      // Who has turned to another term meanwhile stays with it.
      if (asked.current === recordId) show(without(data?.records ?? [])[0]?._id);
    });

  return { ...grades, show, loadMore, loadingMore, remove, removing };
}
