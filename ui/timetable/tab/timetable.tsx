import { ActivityIndicator } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { WeekPager } from '@/ui/timetable/week-pager';
import { openCourseDetail } from './course-detail';
import { addCourse, editPeriodTimes } from './course-editor';
import { loadScheduleFromServer } from './loading';
import { handleCourseDrop } from './move-course';
import { getMaxWeek, getShownSettings, getStatusWeek, openOverlay, schedule, useSchedule } from './state';
import { useTableColors } from './use-table-colors';

const openNote = () => openOverlay({ name: 'note' });

const showWeek = (week: number) => schedule.set({ week });

async function refresh() {
  if (schedule.get().isRefreshing) return;
  schedule.set({ isRefreshing: true });
  await loadScheduleFromServer({ silent: false });
  schedule.set({ isRefreshing: false });
}

export function Timetable() {
  const isReady = useSchedule((state) => state.isReady);
  const { header } = useTableColors();
  return isReady ? <Weeks /> : <ActivityIndicator size="small" color={header.primary} style={{ flex: 1 }} />;
}

/** The weeks of the table, with what a touch on them does. */
function Weeks() {
  const { startDate, weekStartsOn } = useSchedule(({ table }) => table);
  const insets = useSafeAreaInsets();
  return (
    <WeekPager
      courses={useSchedule(({ courses }) => courses)}
      timeSlots={useSchedule(({ timeSlots }) => timeSlots)}
      startDate={startDate}
      weekStartsOn={weekStartsOn}
      maxWeek={useSchedule(getMaxWeek)}
      settings={useSchedule(getShownSettings)}
      week={useSchedule(({ week }) => week)}
      onWeekChange={showWeek}
      statusWeek={useSchedule(getStatusWeek)}
      today={useSchedule(({ today }) => today)}
      minute={useSchedule(({ minute }) => minute)}
      onCoursePress={openCourseDetail}
      onCourseDrop={handleCourseDrop}
      pendingMove={useSchedule(({ pendingMove }) => pendingMove)}
      onAddCourse={addCourse}
      onTimeColumnPress={editPeriodTimes}
      onTableNotePress={openNote}
      refreshing={useSchedule(({ isRefreshing }) => isRefreshing)}
      onRefresh={refresh}
      bottomSpace={insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE}
    />
  );
}
