import { useEffect } from 'react';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { buildPayloadFromBundle, syncTimetableWidget } from '@/utils/timetable-widget';
import { useSchedule } from './state';

/** The home-screen widgets show the same table as the tab; settings that are only tried out don't reach them. */
export function useWidgetSync() {
  const tableId = useSchedule((state) => state.tableId);
  const table = useSchedule((state) => state.table);
  const courses = useSchedule((state) => state.courses);
  const timeSlots = useSchedule((state) => state.timeSlots);
  const settings = useSchedule((state) => state.settings);
  const isTrying = useSchedule((state) => state.draft !== undefined);

  useEffect(() => {
    if (isTrying) return;
    const send = () => {
      const payload = buildPayloadFromBundle({ scheduleConfig: { ...table, ...settings }, courses, timeSlots });
      void syncTimetableWidget(payload, tableId, table.tableName);
    };
    return scheduleIdleTask(send).cancel;
  }, [tableId, table, courses, timeSlots, settings, isTrying]);
}
