import { ThisWeekButton } from '@/ui/timetable/this-week-button';
import { getThisWeek, schedule, useSchedule } from './state';
import { jumpToWeek } from './week-jump';

export const BackToThisWeek = () => (
  <ThisWeekButton
    isAway={useSchedule((state) => state.isReady && state.week !== getThisWeek(state))}
    onPress={() => jumpToWeek(getThisWeek(schedule.get()))}
    tourId="schedule_back_today"
  />
);
