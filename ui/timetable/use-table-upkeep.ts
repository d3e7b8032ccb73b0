import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect } from 'react';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { currentTable, useCurrentTable } from '@/utils/timetable/current-table';
import { checkRefreshFlag } from '@/utils/timetable/current-table-loading';
import { buildPayloadFromBundle, syncTimetableWidget } from '@/utils/timetable-widget';
import { useClock } from './use-clock';

/** Every screen that shows the current table calls this: it fills the table, keeps it fresh and hands it to the widgets. */
export function useTableUpkeep() {
  useFocusEffect(
    useCallback(() => void checkRefreshFlag().catch((error) => console.warn('检查刷新标志失败:', error)), []),
  );
  useClock(currentTable.set);
  useWidgetSync();
}

/** The home-screen widgets show the same table. */
function useWidgetSync() {
  const isKnown = useCurrentTable((current) => current.isKnown);
  const tableId = useCurrentTable((current) => current.tableId);
  const table = useCurrentTable((current) => current.table);
  const courses = useCurrentTable((current) => current.courses);
  const timeSlots = useCurrentTable((current) => current.timeSlots);
  const settings = useCurrentTable((current) => current.settings);

  useEffect(() => {
    if (!isKnown) return;
    const send = () => {
      const payload = buildPayloadFromBundle({ scheduleConfig: { ...table, ...settings }, courses, timeSlots });
      void syncTimetableWidget(payload, tableId, table.tableName);
    };
    return scheduleIdleTask(send).cancel;
  }, [isKnown, tableId, table, courses, timeSlots, settings]);
}
