import { BackgroundLayer } from '@/ui/timetable/background-layer';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { useShownSettings } from './state';

export const ScheduleBackground = () => (
  <BackgroundLayer settings={useShownSettings()} tableId={useCurrentTable(({ tableId }) => tableId)} />
);
