import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { ScheduleWeekPickerModal } from '@/ui/timetable/schedule-week-picker-modal';
import { getMaxWeek, useCurrentTable } from '@/utils/timetable/current-table';
import type { OverlayProps } from './overlays';
import { useShownWeek } from './state';
import { jumpToWeek } from './week-jump';

export function WeekPicker({ visible, onClose }: OverlayProps<'weeks'>) {
  const insets = useSafeAreaInsets();
  const { startDate, weekStartsOn } = useCurrentTable(({ table }) => table);
  return (
    <ScheduleWeekPickerModal
      visible={visible}
      startDate={startDate}
      weekStartsOn={weekStartsOn}
      maxWeek={useCurrentTable(getMaxWeek)}
      week={useShownWeek()}
      onConfirm={(week) => {
        onClose();
        jumpToWeek(week);
      }}
      onClose={onClose}
      bottomOffset={insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE}
    />
  );
}
