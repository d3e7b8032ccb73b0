import { startTransition, useState } from 'react';
import { useClock } from '@/ui/timetable/use-clock';
import { isOneSide } from '@/utils/partner/look';
import { getMiddleOfWeek, getWeekOfDay, type PartnerViewMode } from '@/utils/partner/views';
import { readClock } from '@/utils/timetable/current-time';
import { parseLocalDateString } from '@/utils/timetable/weeks';
import type { Partner } from './use-partner';

interface Shown {
  view: PartnerViewMode;
  /**
   * The day that is looked at, today's when left out. The two students number their weeks in different ways, so no number
   * is kept: each view works out its own.
   */
  day?: Date;
}

/** Which of the four views is chosen, and where in the term the student looks. */
export function useWeekView({ state, own, theirs }: Partner) {
  const [today, setToday] = useState(() => readClock().today);
  useClock((clock) => setToday(clock.today));
  const [chosen, choose] = useState<PartnerViewMode>('mine');
  const [{ view, day }, show] = useState<Shown>({ view: 'mine' });

  // Every link begins with the student's own week.
  const [lastState, setLastState] = useState(state);
  if (state !== lastState) {
    setLastState(state);
    if (state === 'not_bound') {
      choose('mine');
      show({ view: 'mine' });
    }
  }

  const table = (view === 'partner' ? theirs : own).data?.table ?? {};
  const maxWeek = table.maxWeek || 20;
  const now = parseLocalDateString(today)!;
  return {
    /** Its tab is marked. */
    chosen,
    /** It is drawn; it follows the chosen one as soon as it is ready. */
    view,
    /** Whose weeks are counted. */
    table,
    maxWeek,
    today,
    week: getWeekOfDay(table, maxWeek, day ?? now, now),
    thisWeek: getWeekOfDay(table, maxWeek, now, now),
    turnToWeek: (week: number) => show((last) => ({ ...last, day: getMiddleOfWeek(table, week, now) })),
    turnToToday: () => show((last) => ({ view: last.view })),
    changeView(next: PartnerViewMode) {
      if (next === chosen && next === view) return;
      choose(next);
      // The mark moves at once; of several quick presses only the last one is drawn.
      startTransition(() => show((last) => ({ view: next, day: isOneSide(next) ? undefined : last.day })));
    },
  };
}

export type WeekView = ReturnType<typeof useWeekView>;
