import { DatePickerModal } from '@/ui/controls/date-picker-modal';
import { useLanguage } from '@/ui/providers/language';

/** Where the wheels stand for somebody whose birthday isn't known. */
const LIKELY = new Date(2008, 0, 1);

interface BirthdayPickerProps {
  birthday?: Date;
  onClose: () => void;
  onChoose: (birthday: Date) => void;
  visible: boolean;
}

/** Holds no day to come. */
export function BirthdayPicker({ birthday = LIKELY, ...rest }: BirthdayPickerProps) {
  const { t } = useLanguage();
  return (
    <DatePickerModal
      title={t('profileComplete.birthdayPlaceholder')}
      date={birthday}
      firstYear={1970}
      lastDate={new Date()}
      {...rest}
    />
  );
}
