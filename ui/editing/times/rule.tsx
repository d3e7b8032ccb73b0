import type { DayPeriod } from '@/api/schedule';
import type { TextKey } from '@/i18n/texts';
import { Section, SwitchRow, WheelRow } from '@/ui/controls/form';
import { TimeRow } from '@/ui/controls/time-row';
import { useLanguage } from '@/ui/providers/language';
import { DAY_PERIODS, setCustomMode, setDuration, setStart, type Durations } from '@/utils/editing/period-times';
import type { TimesProps } from './times';

const STARTS: Record<DayPeriod, TextKey> = {
  morning: 'schedule.settings.morningStartTime',
  afternoon: 'schedule.settings.afternoonStartTime',
  evening: 'schedule.settings.eveningStartTime',
};

/** When each part of the day begins. */
export function Starts({ times, change }: TimesProps) {
  const { t } = useLanguage();
  const periods = DAY_PERIODS.filter((period) => times.lessons[period].length > 0);
  if (periods.length === 0) return null;
  return (
    <Section title={t('schedule.settings.periodStartTime')}>
      {periods.map((period) => (
        <TimeRow
          key={period}
          label={t(STARTS[period])}
          value={times.lessons[period][0].startTime}
          onChange={(time) => change(setStart(times, period, time))}
        />
      ))}
    </Section>
  );
}

/** Whether the lessons follow a rule or have times of their own. */
export function Mode({ times, change }: TimesProps) {
  const { t } = useLanguage();
  return (
    <Section>
      <SwitchRow
        label={t('schedule.settings.customDurationMode')}
        description={t('schedule.settings.customDurationModeDesc')}
        value={times.customDurationMode}
        onChange={(isOn) => change(setCustomMode(times, isOn))}
      />
    </Section>
  );
}

const LONGEST = 120;
const STEP = 5;

/** The length of a lesson and of the breaks behind it. */
export function DurationRows({ times, change }: TimesProps) {
  const { t } = useLanguage();
  const row = (field: keyof Durations, least: number) => {
    const usual = Array.from({ length: (LONGEST - least) / STEP + 1 }, (_, index) => least + index * STEP);
    // A template may have lessons of 47 minutes.
    const choices = [...new Set([...usual, times[field]])].sort((a, b) => a - b);
    return (
      <WheelRow
        label={t(`schedule.settings.${field}`)}
        items={choices.map((value) => ({ value, label: t('schedule.settings.minutes', { minutes: value }) }))}
        value={times[field]}
        onChange={(minutes) => change(setDuration(times, field, minutes))}
      />
    );
  };
  return (
    <Section>
      {row('classDuration', STEP)}
      {row('shortBreak', 0)}
      {row('longBreak', 0)}
    </Section>
  );
}
