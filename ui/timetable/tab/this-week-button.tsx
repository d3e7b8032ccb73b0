import { useEffect } from 'react';
import { ThisWeekButton } from '@/ui/timetable/this-week-button';
import { getThisWeek, useCurrentTable } from '@/utils/timetable/current-table';
import { schedule, useSchedule, useShownWeek } from './state';
import { jumpToWeek } from './week-jump';

export function BackToThisWeek() {
  const thisWeek = useCurrentTable(getThisWeek);
  const isAway = useShownWeek() !== thisWeek;
  const isTurned = useSchedule(({ turned }) => turned !== undefined);
  useEffect(() => {
    // An app that stays open goes on to the next week from here.
    if (!isAway && isTurned) schedule.set({ turned: undefined });
  }, [isAway, isTurned]);
  return (
    <ThisWeekButton
      isAway={isAway}
      onPress={() => jumpToWeek(thisWeek)}
      tourId="schedule_back_today"
    />
  );
}
