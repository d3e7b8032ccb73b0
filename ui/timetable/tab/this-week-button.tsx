import { useEffect } from 'react';
import { ThisWeekButton } from '@/ui/timetable/this-week-button';
import { getThisWeek, useCurrentTable } from '@/utils/timetable/current-table';
import { schedule, useShownWeek } from './state';
import { jumpToWeek } from './week-jump';

export function BackToThisWeek() {
  const thisWeek = useCurrentTable(getThisWeek);
  const isAway = useShownWeek() !== thisWeek;
  useEffect(() => {
    // An app that stays open goes on to the next week from here.
    if (!isAway) schedule.set({ turned: undefined });
  }, [isAway]);
  return (
    <ThisWeekButton
      isAway={isAway}
      onPress={() => jumpToWeek(thisWeek)}
      tourId="schedule_back_today"
    />
  );
}
