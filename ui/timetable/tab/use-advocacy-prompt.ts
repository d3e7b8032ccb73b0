import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';
import { useTourGuideContext } from '@/ui/shell/tour-guide';
import { carrying } from '@/ui/timetable/drag';
import { useIsDialogOpen } from '@/utils/dialogs';
import {
  getPostImportAdvocacyPrompt,
  recordPostImportReviewGuideShown,
  recordPostImportScheduleVisit,
} from '@/utils/import/advocacy';
import { trackEvent } from '@/utils/shell/analytics';
import { useIsSeen } from '@/utils/shell/use-is-foreground';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { openOverlay, useSchedule } from './state';

/** So long a student looks at the timetable undisturbed. */
const QUIET_TIME = 8_000;

/** Asks some students how they like the app: once they have looked at their timetable and do nothing else. */
export function useAdvocacyPrompt() {
  /** The visit that was counted when the tab was opened, until a prompt was looked for in it. */
  const visit = useRef<Promise<void>>(undefined);
  const isSeen = useIsSeen();
  const { isActive: isTourShown } = useTourGuideContext();
  const isKnown = useCurrentTable((current) => current.isKnown);
  const isIdle = useSchedule(
    (state) => !(state.isRefreshing || state.isImporting || state.overlay || state.draft || state.moves.length),
  );
  const isCarrying = carrying.useValue((now) => now.isCarrying);
  const isToldSomething = useIsDialogOpen();
  const isQuiet = isSeen && isKnown && isIdle && !isTourShown && !isToldSomething && !isCarrying;

  useFocusEffect(
    useCallback(() => {
      visit.current = recordPostImportScheduleVisit();
    }, []),
  );

  useEffect(() => {
    if (!isQuiet) return;
    let isStillQuiet = true;
    async function lookForPrompt() {
      if (!visit.current) return;
      await visit.current;
      const prompt = await getPostImportAdvocacyPrompt();
      if (!isStillQuiet) return;
      visit.current = undefined;
      if (!prompt) return;
      if (prompt === 'review') await recordPostImportReviewGuideShown();
      if (!isStillQuiet) return;
      openOverlay({ name: 'advocacy', prompt });
      trackEvent(prompt === 'review' ? 'app_store_review_guide_shown' : 'post_import_recommendation_shown');
    }
    const timer = setTimeout(
      () => void lookForPrompt().catch((error) => console.warn('No question about the app:', error)),
      QUIET_TIME,
    );
    return () => {
      isStillQuiet = false;
      clearTimeout(timer);
    };
  }, [isQuiet]);
}
