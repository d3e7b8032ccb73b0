import { useMemo, useState } from 'react';
import { ScheduleWheelPickerModal } from '@/ui/controls/schedule-wheel-picker-modal';
import { useLargeTexts } from '@/ui/controls/use-large-texts';
import { useLanguage } from '@/ui/providers/language';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { getWeekLabels } from '@/utils/timetable/week-labels';
import { parseLocalDateString, type TableCalendar } from '@/utils/timetable/weeks';

interface ScheduleWeekPickerModalProps extends TableCalendar {
  visible: boolean;
  maxWeek: number;
  /** The week on which the wheel stands at first. */
  week: number;
  /** Another calendar, whose weeks are named beside them. */
  partner?: TableCalendar;
  onConfirm: (week: number) => void;
  onClose: () => void;
  bottomOffset?: number;
}

/** All weeks of a table with their dates. The wheel only proposes a week; the confirmed one counts. */
export function ScheduleWeekPickerModal({
  visible,
  startDate,
  weekStartsOn,
  maxWeek,
  week,
  partner,
  onConfirm,
  onClose,
  bottomOffset,
}: ScheduleWeekPickerModalProps) {
  const { t, translations, currentLanguage } = useLanguage();
  /** Then a week and its dates need two lines. */
  const hasLargeTexts = useLargeTexts();
  const [turnedTo, setProposed] = useState(week);
  /** The table may turn out to be shorter while the student chooses. */
  const proposed = Math.min(turnedTo, maxWeek);
  const [wasVisible, setWasVisible] = useState(visible);
  /** A table without a start date begins with its week. */
  const today = useCurrentTable((current) => current.today);
  const data = useMemo(
    () =>
      getWeekLabels(
        { startDate, weekStartsOn },
        maxWeek,
        translations,
        currentLanguage,
        partner,
        parseLocalDateString(today),
      ),
    [startDate, weekStartsOn, maxWeek, translations, currentLanguage, partner, today],
  );
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) setProposed(week);
  }
  return (
    <ScheduleWheelPickerModal
      visible={visible}
      title={t('schedule.selectWeek')}
      value={proposed}
      data={data}
      onValueChange={setProposed}
      onClose={onClose}
      confirmText={t('common.confirm')}
      onConfirm={() => onConfirm(proposed)}
      bottomOffset={bottomOffset}
      wraps={hasLargeTexts || (!!partner?.startDate && partner.startDate !== startDate)}
    />
  );
}
