import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { BackgroundLayer } from '@/ui/timetable/background-layer';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { HEADER_HEIGHT } from './header-card';
import { useShownSettings } from './state';

export const ScheduleBackground = () => (
  <BackgroundLayer
    settings={useShownSettings()}
    tableId={useCurrentTable(({ tableId }) => tableId)}
    pagesTop={useStableTopInset() + HEADER_HEIGHT}
  />
);
