import { useRef, useState } from 'react';
import { DatePickerModal } from '@/ui/controls/date-picker-modal';
import { ScheduleWheelPickerModal } from '@/ui/controls/schedule-wheel-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { useWeeks } from '@/ui/timetable/table-details';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { parseLocalDateString } from '@/utils/timetable/weeks';

/** Stands before week 1. */
const NOT_STARTED = 0;

/**
 * Asks which week it is now. Every student knows that, and few know when the term began; of a term to come, they know the first
 * day. `askWeek` answers with nothing when the wheel was closed; `question` has to stand on the screen.
 */
export function useWeekQuestion() {
  const { t } = useLanguage();
  const weeks = useWeeks();
  const [week, turn] = useState(1);
  const [asks, setAsks] = useState<'week' | 'firstDay'>();
  const answering = useRef<(chosen?: number | Date) => void>(undefined);
  const today = parseLocalDateString(useCurrentTable((current) => current.today))!;

  function answer(chosen?: number | Date) {
    setAsks(undefined);
    answering.current?.(chosen);
  }

  return {
    askWeek: () =>
      new Promise<number | Date | undefined>((resolve) => {
        answering.current = resolve;
        setAsks('week');
      }),
    question: (
      <>
        <ScheduleWheelPickerModal
          visible={asks === 'week'}
          title={t('schedule.import.previewCurrentWeek')}
          data={[{ value: NOT_STARTED, label: t('home.semesterNotStarted') }, ...weeks]}
          value={week}
          onValueChange={turn}
          onClose={() => answer()}
          confirmText={t('common.confirm')}
          onConfirm={() => (week === NOT_STARTED ? setAsks('firstDay') : answer(week))}
        />
        <DatePickerModal
          visible={asks === 'firstDay'}
          title={t('schedule.settings.startDate')}
          date={today}
          firstYear={today.getFullYear()}
          lastDate={new Date(today.getFullYear() + 1, 11, 31)}
          onClose={() => answer()}
          onChoose={answer}
        />
      </>
    ),
  };
}
