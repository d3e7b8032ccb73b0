import { useState } from 'react';
import type { TextKey } from '@/i18n/texts';
import { DatePickerModal } from '@/ui/controls/date-picker-modal';
import { Section, TextRow, ValueRow, WheelRow } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import {
  changeFields,
  chooseCurrentWeek,
  chooseFirstDay,
  currentWeekOf,
  LONGEST_TERM,
  pickStartDate,
  type TableFields,
} from '@/utils/import/preview';
import { parseLocalDateString } from '@/utils/timetable/weeks';
import type { CardProps } from './card';
import { useWeeks } from './week-question';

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

/** Name, term and weeks of the table. Start date, current week and first day always agree. */
export function BasicSettings({ preview, change }: CardProps) {
  const { t } = useLanguage();
  const [picksDate, setPicksDate] = useState(false);
  const { fields } = preview;
  const { tableName, semester, startDate, weekStartsOn, maxWeek } = fields;
  const set = (part: Partial<TableFields>) => change((before) => changeFields(before, part));

  const today = new Date();
  const start = parseLocalDateString(startDate);
  const week = currentWeekOf(fields, today);
  const weeks = useWeeks();
  const days = DAYS.map((key, value) => ({ value, label: t(key) }));
  const hint = t('schedule.import.clickToEdit');

  return (
    <Section title={t('schedule.settings.basicSettings')}>
      <TextRow
        label={t('schedule.settings.tableName')}
        placeholder={t('schedule.settings.tableNamePlaceholder')}
        value={tableName}
        onChange={(text) => set({ tableName: text })}
      />
      <TextRow
        label={t('schedule.settings.semester')}
        placeholder={t('schedule.settings.semesterPlaceholder')}
        value={semester}
        onChange={(text) => set({ semester: text })}
      />
      <ValueRow
        label={t('schedule.import.previewStartDate')}
        hint={hint}
        value={startDate || t('schedule.import.previewStartDatePlaceholder')}
        onPress={() => setPicksDate(true)}
      />
      <WheelRow
        label={t('schedule.import.previewCurrentWeek')}
        hint={hint}
        text={
          week === undefined
            ? '-'
            : week > 0
              ? t('schedule.weekFormat', { week })
              : t('schedule.import.previewCurrentWeekNotStarted', { weeks: -week })
        }
        items={weeks}
        value={Math.min(LONGEST_TERM, Math.max(1, week ?? 1))}
        onChange={(chosen) => change((before) => chooseCurrentWeek(before, chosen, new Date()))}
      />
      <WheelRow
        label={t('schedule.settings.weekStartsOn')}
        items={days}
        value={weekStartsOn in days ? weekStartsOn : 1}
        onChange={(day) => change((before) => chooseFirstDay(before, day, new Date()))}
      />
      <WheelRow
        label={t('schedule.import.previewMaxWeek')}
        hint={hint}
        text={t('schedule.weekFormat', { week: maxWeek })}
        items={weeks}
        value={maxWeek}
        onChange={(chosen) => set({ maxWeek: chosen })}
      />
      <DatePickerModal
        visible={picksDate}
        title={t('schedule.import.previewStartDate')}
        date={start && start.getFullYear() >= FIRST_YEAR ? start : today}
        firstYear={FIRST_YEAR}
        lastDate={new Date(today.getFullYear() + 10, 11, 31)}
        onClose={() => setPicksDate(false)}
        onChoose={(date) => change((before) => pickStartDate(before, date))}
      />
    </Section>
  );
}
