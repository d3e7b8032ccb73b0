import { useRef, useState } from 'react';
import { ScheduleWheelPickerModal } from '@/ui/controls/schedule-wheel-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { useWeeks } from '@/ui/timetable/table-details';

/**
 * Asks which week it is now. Every student knows that, and few know when the term began. `askWeek` answers without a
 * week when the wheel was closed; `question` has to stand on the screen.
 */
export function useWeekQuestion() {
  const { t } = useLanguage();
  const weeks = useWeeks();
  const [week, turn] = useState(1);
  const [isOpen, setIsOpen] = useState(false);
  const answering = useRef<(week?: number) => void>(undefined);

  function answer(chosen?: number) {
    setIsOpen(false);
    answering.current?.(chosen);
  }

  return {
    askWeek: () =>
      new Promise<number | undefined>((resolve) => {
        answering.current = resolve;
        setIsOpen(true);
      }),
    question: (
      <ScheduleWheelPickerModal
        visible={isOpen}
        title={t('schedule.import.previewCurrentWeek')}
        data={weeks}
        value={week}
        onValueChange={turn}
        onClose={() => answer()}
        confirmText={t('common.confirm')}
        onConfirm={() => answer(week)}
      />
    ),
  };
}
