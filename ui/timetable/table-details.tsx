import { useState } from 'react';
import type { TextKey } from '@/i18n/texts';
import { DatePickerModal } from '@/ui/controls/date-picker-modal';
import { Section, TextRow, ValueRow, WheelRow } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import type { TableDetails } from '@/utils/schedule-storage';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { currentWeekOf, LONGEST_TERM } from '@/utils/timetable/table-details';
import { parseLocalDateString } from '@/utils/timetable/weeks';

const DAYS: readonly TextKey[] = [
  'schedule.settings.weekStartsOnSunday',
  'schedule.settings.weekStartsOnMonday',
  'schedule.settings.weekStartsOnTuesday',
  'schedule.settings.weekStartsOnWednesday',
  'schedule.settings.weekStartsOnThursday',
  'schedule.settings.weekStartsOnFriday',
  'schedule.settings.weekStartsOnSaturday',
];

const FIRST_YEAR = 1971;

export function useWeeks() {
  const { t } = useLanguage();
  return Array.from({ length: LONGEST_TERM }, (_, index) => ({
    value: index + 1,
    label: t('schedule.weekFormat', { week: index + 1 }),
  }));
}

interface TableDetailsProps {
  fields: TableDetails;
  /** True where the values look final and the student should know that they aren't. */
  hasHints?: boolean;
  onChange: (changes: Partial<TableDetails>) => void;
  onPickStart: (date: Date) => void;
  onChooseWeek: (week: number) => void;
  onChooseFirstDay: (day: number) => void;
}

/** Name, term and weeks of a table. Start date, current week and first day always agree. */
export function TableDetailsSection(props: TableDetailsProps) {
  const { t } = useLanguage();
  const [picksDate, setPicksDate] = useState(false);
  const { fields, hasHints = false, onChange } = props;
  const { tableName, semester, startDate, weekStartsOn, maxWeek } = fields;

  // The page may stay open into a new week.
  const today = parseLocalDateString(useCurrentTable((current) => current.today))!;
  const start = parseLocalDateString(startDate);
  const week = currentWeekOf(fields, today);
  const weeks = useWeeks();
  const days = DAYS.map((key, value) => ({ value, label: t(key) }));
  const editHint = t('schedule.import.clickToEdit');
  const hint = hasHints ? editHint : undefined;

  return (
    <Section title={t('schedule.settings.basicSettings')}>
      <TextRow
        label={t('schedule.settings.tableName')}
        placeholder={t('schedule.settings.tableNamePlaceholder')}
        value={tableName}
        onChange={(text) => onChange({ tableName: text })}
      />
      <TextRow
        label={t('schedule.settings.semester')}
        placeholder={t('schedule.settings.semesterPlaceholder')}
        value={semester}
        onChange={(text) => onChange({ semester: text })}
      />
      <ValueRow
        label={t('schedule.settings.startDate')}
        hint={hint}
        value={startDate || t('schedule.settings.startDatePlaceholder')}
        onPress={() => setPicksDate(true)}
      />
      <WheelRow
        label={t('schedule.import.previewCurrentWeek')}
        hint={editHint}
        text={
          week === undefined
            ? '-'
            : week > 0
              ? t('schedule.weekFormat', { week })
              : t('schedule.import.previewCurrentWeekNotStarted', { weeks: -week })
        }
        items={weeks}
        value={Math.min(LONGEST_TERM, Math.max(1, week ?? 1))}
        onChange={props.onChooseWeek}
      />
      <WheelRow
        label={t('schedule.settings.weekStartsOn')}
        items={days}
        value={weekStartsOn in days ? weekStartsOn : 1}
        onChange={props.onChooseFirstDay}
      />
      <WheelRow
        label={t('schedule.settings.maxWeek')}
        hint={hint}
        text={t('schedule.weekFormat', { week: maxWeek })}
        items={weeks}
        value={maxWeek}
        onChange={(chosen) => onChange({ maxWeek: chosen })}
      />
      <DatePickerModal
        visible={picksDate}
        title={t('schedule.settings.startDate')}
        date={start && start.getFullYear() >= FIRST_YEAR ? start : today}
        firstYear={FIRST_YEAR}
        lastDate={new Date(today.getFullYear() + 10, 11, 31)}
        onClose={() => setPicksDate(false)}
        onChoose={props.onPickStart}
      />
    </Section>
  );
}
