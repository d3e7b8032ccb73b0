import { useState } from 'react';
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
  const [{ view, day }, show] = useState<Shown>({ view: 'mine' });

  // Every link begins with the student's own week.
  const [lastState, setLastState] = useState(state);
  if (state !== lastState) {
    setLastState(state);
    if (state === 'not_bound') show({ view: 'mine' });
  }

  // A partner without a timetable counts no weeks of their own.
  const hasTheirWeeks = !theirs.data || !!theirs.data.table.tableId;
  const side = view === 'partner' && hasTheirWeeks ? theirs : own;
  const table = side.data?.table ?? {};
  const maxWeek = table.maxWeek || 20;
  const now = parseLocalDateString(today)!;
  const thisWeek = getWeekOfDay(table, maxWeek, now, now);
  return {
    view,
    /** An unknown timetable has no weeks to tell. */
    hasWeeks: !!side.data || side.guest,
    /** Whose weeks are counted. */
    table,
    maxWeek,
    today,
    week: getWeekOfDay(table, maxWeek, day ?? now, now),
    thisWeek,
    turnToWeek: (week: number) =>
      show((last) => ({ ...last, day: week === thisWeek ? undefined : getMiddleOfWeek(table, week, now) })),
    turnToToday: () => show((last) => ({ view: last.view })),
    changeView: (next: PartnerViewMode) =>
      show((last) => ({ view: next, day: isOneSide(next) ? undefined : last.day })),
  };
}

export type WeekView = ReturnType<typeof useWeekView>;
