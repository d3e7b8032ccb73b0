import { useLanguage } from '@/ui/providers/language';
import { UnitPickerModal, type UnitPickerProps } from './unit-picker-modal';

interface TimePickerModalProps extends UnitPickerProps<string> {
  /** Where the wheels stand at first: "08:30". */
  time: string;
}

const twoDigits = (value: number) => String(value).padStart(2, '0');
const upTo = (count: number) => Array.from({ length: count }, (_, value) => ({ value, label: twoDigits(value) }));
const HOURS = upTo(24);
const MINUTES = upTo(60);

/** A clock time on two wheels. */
export function TimePickerModal({ time, ...modal }: TimePickerModalProps) {
  const { t } = useLanguage();
  const [startHour, startMinute = 0] = time.split(':').map((part) => parseInt(part, 10) || 0);
  return (
    <UnitPickerModal<'hour' | 'minute', string>
      {...modal}
      read={({ hour = startHour, minute = startMinute }) => ({
        value: `${twoDigits(hour)}:${twoDigits(minute)}`,
        columns: [
          { key: 'hour', title: t('common.hourUnit'), items: HOURS, value: hour },
          { key: 'minute', title: t('common.minuteUnit'), items: MINUTES, value: minute },
        ],
      })}
    />
  );
}
