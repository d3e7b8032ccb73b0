import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { WeekPager } from '@/ui/timetable/week-pager';
import { loadScheduleFromServer } from './loading';
import { getMaxWeek, getShownSettings, getStatusWeek, schedule, useSchedule } from './state';

const nothing = () => {};

const showWeek = (week: number) => schedule.set({ week });

async function refresh() {
  if (schedule.get().isRefreshing) return;
  schedule.set({ isRefreshing: true });
  await loadScheduleFromServer({ silent: false });
  schedule.set({ isRefreshing: false });
}

/** The weeks of the table, with what a touch on them does. */
export function Timetable() {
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
      onCoursePress={nothing}
      onCourseDrop={nothing}
      pendingMove={useSchedule(({ pendingMove }) => pendingMove)}
      onAddCourse={nothing}
      onTimeColumnPress={nothing}
      onTableNotePress={nothing}
      refreshing={useSchedule(({ isRefreshing }) => isRefreshing)}
      onRefresh={refresh}
      bottomSpace={insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE}
    />
  );
}
