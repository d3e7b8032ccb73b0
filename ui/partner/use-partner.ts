import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { partnerApi, type PartnerInfo } from '@/api/partner';
import { isRefusal } from '@/utils/http/request-error';
import { loadOwnTimetable, loadPartnerTimetable } from '@/utils/partner/timetables';
import { useIsSeen } from '@/utils/shell/use-is-foreground';
import { useLoad } from '@/utils/shell/use-load';
import { useCommonLook, useUnchanged } from './use-common-look';

export type PartnerBindingState = 'loading' | 'failed' | 'not_bound' | 'bound';

/** Only the server can say that nobody is linked; a lost connection doesn't. */
export async function findPartner(): Promise<{ partner?: PartnerInfo }> {
  try {
    const { success, data } = await partnerApi.getPartnerInfo();
    return { partner: (success && data) || undefined };
  } catch (error) {
    if (isRefusal(error)) return {};
    throw error;
  }
}

const OWN_ACCOUNT = { needsAccount: true };

/** The two students, their timetables and their common look. What belongs to a link goes with it. */
export function usePartner() {
  const [isPulled, setPulled] = useState(false);

  const link = useLoad(findPartner, [], OWN_ACCOUNT);
  const partner = link.data?.partner;
  /** Another partner has another timetable and another look. */
  const linked = link.data && (partner ? JSON.stringify([partner.nickname, partner.avatar]) : '');
  const own = useLoad(() => loadOwnTimetable(), [], OWN_ACCOUNT);
  const theirs = useLoad(async () => (partner ? loadPartnerTimetable() : undefined), [linked], OWN_ACCOUNT);
  const common = useCommonLook(linked);

  const isBusy = own.loading || theirs.loading;
  const [wasBusy, setWasBusy] = useState(isBusy);
  if (isBusy !== wasBusy) {
    setWasBusy(isBusy);
    if (!isBusy) setPulled(false);
  }

  // The partner may have linked, unlinked, changed the look or a class while this page was out of sight.
  const isSeen = useIsSeen();
  const wasSeen = useRef(true);
  const lookAgain = useEffectEvent(() => {
    link.renew();
    common.renew();
    own.renew();
    theirs.renew();
  });
  useEffect(() => {
    if (isSeen && !wasSeen.current) lookAgain();
    wasSeen.current = isSeen;
  }, [isSeen]);

  // The server refuses the timetable of somebody who has ended the link.
  const isEnded = isRefusal(theirs.error);
  const askAgain = useEffectEvent(link.renew);
  useEffect(() => {
    if (isEnded) askAgain();
  }, [isEnded]);

  const state: PartnerBindingState = partner
    ? common.isAwaited
      ? 'loading'
      : 'bound'
    : link.data || link.guest
      ? 'not_bound'
      : link.loading
        ? 'loading'
        : 'failed';

  return {
    state,
    partner,
    /** The question whether somebody is linked. */
    link,
    /** What the server has just agreed to. */
    setPartner: (next: PartnerInfo | undefined) => link.change(() => ({ partner: next })),
    own: { ...own, data: useUnchanged(own.data) },
    theirs: { ...theirs, data: useUnchanged(theirs.data) },
    look: common.look,
    isRefreshing: isPulled,
    refresh: () => {
      setPulled(true);
      own.reload();
      theirs.reload();
    },
  };
}

export type Partner = ReturnType<typeof usePartner>;
