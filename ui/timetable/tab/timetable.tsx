import { ActivityIndicator } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { WeekPager } from '@/ui/timetable/week-pager';
import { currentTable, getMaxWeek, getStatusWeek, isSettled, useCurrentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromServer } from '@/utils/timetable/current-table-loading';
import { ensureTableKnown } from './access';
import { openCourseDetail } from './course-detail';
import { addCourse, editPeriodTimes } from './course-editor';
import { handleCourseDrop } from './move-course';
import { openOverlay, schedule, turnToWeek, useSchedule, useShownSettings, useShownWeek } from './state';
import { useTableColors } from './use-table-colors';

async function openNote() {
  const { tableId, settings } = currentTable.get();
  const { note = '', showTableNote = true } = settings;
  if ((await ensureTableKnown()) && tableId) openOverlay({ name: 'note', tableId, kept: { note, showTableNote } });
}

async function refresh() {
  const { isRefreshing, turned } = schedule.get();
  if (isRefreshing) return;
  schedule.set({ isRefreshing: true });
  await loadScheduleFromServer({ isAsked: true });
  schedule.set({ isRefreshing: false });
  // The table as it is now begins with this week. After a try that failed the student stays where they are, and in any case
  // where they have turned to meanwhile.
  if (!currentTable.get().problem && schedule.get().turned === turned) schedule.set({ turned: undefined });
}

export function Timetable() {
  const isReady = useCurrentTable(isSettled);
  const { header } = useTableColors();
  return isReady ? <Weeks /> : <ActivityIndicator size="small" color={header.primary} style={{ flex: 1 }} />;
}

/** The weeks of the table, with what a touch on them does. */
function Weeks() {
  const { startDate, weekStartsOn } = useCurrentTable(({ table }) => table);
  const insets = useSafeAreaInsets();
  return (
    <WeekPager
      courses={useCurrentTable(({ courses }) => courses)}
      timeSlots={useCurrentTable(({ timeSlots }) => timeSlots)}
      startDate={startDate}
      weekStartsOn={weekStartsOn}
      maxWeek={useCurrentTable(getMaxWeek)}
      settings={useShownSettings()}
      week={useShownWeek()}
      onWeekChange={turnToWeek}
      statusWeek={useCurrentTable(getStatusWeek)}
      today={useCurrentTable(({ today }) => today)}
      minute={useCurrentTable(({ minute }) => minute)}
      onCoursePress={openCourseDetail}
      onCourseDrop={handleCourseDrop}
      moves={useSchedule(({ moves }) => moves)}
      onAddCourse={addCourse}
      isEditing={useSchedule(({ overlay }) => overlay?.name === 'editor')}
      onTimeColumnPress={editPeriodTimes}
      onTableNotePress={openNote}
      refreshing={useSchedule(({ isRefreshing }) => isRefreshing)}
      onRefresh={refresh}
      bottomSpace={insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE}
    />
  );
}
