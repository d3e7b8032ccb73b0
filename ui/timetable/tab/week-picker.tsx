import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ScheduleWheelPickerModal } from '@/ui/controls/schedule-wheel-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { getTableStart, getWeekStartDate } from '@/utils/timetable/weeks';
import type { OverlayProps } from './overlays';
import { getMaxWeek, schedule, useSchedule } from './state';

export function WeekPicker({ visible, onClose }: OverlayProps<'weeks'>) {
  const { t } = useLanguage();
  const insets = useSafeAreaInsets();
  const table = useSchedule((state) => state.table);
  const weeks = useSchedule(getMaxWeek);
  const [week, setWeek] = useState(() => schedule.get().week);
  const start = getTableStart(table);

  return (
    <ScheduleWheelPickerModal
      visible={visible}
      title={t('schedule.selectWeek')}
      value={week}
      data={Array.from({ length: weeks }, (_, index) => ({
        value: index + 1,
        label: `${t('schedule.week', { week: index + 1 })} (${getWeekStartDate(index + 1, start).toDateString()})`,
      }))}
      onValueChange={setWeek}
      onClose={onClose}
      confirmText={t('common.confirm')}
      onConfirm={() => {
        schedule.set({ week });
        onClose();
      }}
      insetsBottom={insets.bottom}
    />
  );
}
