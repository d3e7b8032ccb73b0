import { ThisWeekButton } from '@/ui/timetable/this-week-button';
import { getThisWeek, useCurrentTable } from '@/utils/timetable/current-table';
import { useShownWeek } from './state';
import { jumpToWeek } from './week-jump';

export function BackToThisWeek() {
  const thisWeek = useCurrentTable(getThisWeek);
  return (
    <ThisWeekButton
      isAway={useShownWeek() !== thisWeek}
      onPress={() => jumpToWeek(thisWeek)}
      tourId="schedule_back_today"
    />
  );
}
