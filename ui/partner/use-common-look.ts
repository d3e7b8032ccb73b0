import { useEffect, useEffectEvent, useState } from 'react';
import type { PartnerConfig } from '@/api/partner';
import { useSessionNumber } from '@/utils/http/session';
import { commonLook, loadLook } from '@/utils/partner/common-look';
import { useLoad } from '@/utils/shell/use-load';
import { keepUnchanged } from '@/utils/timetable/keep-unchanged';

const NO_LOOK: PartnerConfig = {};

/**
 * How the week of two looks. `linked` names the partner; it is empty when there is none, and missing until the server
 * has said so.
 */
export function useCommonLook(linked: string | undefined) {
  const session = useSessionNumber();
  const look = useLoad(async () => (linked ? loadLook() : undefined), [linked], { needsAccount: true });

  // A page that opens waits for the look, so that the week appears in its own colours.
  const [isOpening, setOpening] = useState(true);
  if (isOpening && linked !== undefined && !look.loading) setOpening(false);

  const [last] = useState(commonLook.get);
  const lastLook = isOpening && linked !== '' && last.session === session ? last.look : NO_LOOK;
  const shown = useUnchanged(look.data ?? lastLook);
  useEffect(() => commonLook.set({ session, look: shown }), [session, shown]);

  // The server may agree to a look after its student has left the settings.
  const showSaved = useEffectEvent(() => {
    const saved = commonLook.get().look;
    if (saved !== shown) look.change(() => saved);
  });
  useEffect(() => commonLook.subscribe(() => showSaved()), []);

  return { look: shown, isAwaited: isOpening, renew: look.renew };
}

/** Coming back to the page mostly brings the same again; nothing is drawn anew for it. */
export function useUnchanged<Value>(value: Value): Value {
  const [kept, keep] = useState(value);
  const next = value === kept ? kept : keepUnchanged(kept, value);
  if (next !== kept) keep(next);
  return next;
}
