import { BackgroundLayer } from '@/ui/timetable/background-layer';
import { getShownSettings, useSchedule } from './state';

export const ScheduleBackground = () => (
  <BackgroundLayer settings={useSchedule(getShownSettings)} tableId={useSchedule(({ tableId }) => tableId)} />
);
