import { useState } from 'react';
import { PickerModal } from '@/ui/controls/picker-modal';
import { useLanguage } from '@/ui/providers/language';

const FIRST_YEAR = 1970;
/** Where the wheels stand for somebody whose birthday isn't known. */
const LIKELY = new Date(2008, 0, 1);

const upTo = (last: number, first = 1) =>
  Array.from({ length: last - first + 1 }, (_, index) => ({ value: first + index, label: String(first + index) }));

interface BirthdayPickerProps {
  birthday?: Date;
  onClose: () => void;
  onChoose: (birthday: Date) => void;
  visible: boolean;
}

/** Three wheels that hold no day to come. */
export function BirthdayPicker({ birthday = LIKELY, onClose, onChoose, visible }: BirthdayPickerProps) {
  const { t } = useLanguage();
  const [turned, turn] = useState<{ year?: number; month?: number; day?: number }>({});
  const today = new Date();

  const { year = birthday.getFullYear() } = turned;
  const lastMonth = year === today.getFullYear() ? today.getMonth() + 1 : 12;
  const month = Math.min(turned.month ?? birthday.getMonth() + 1, lastMonth);
  const isThisMonth = year === today.getFullYear() && month === today.getMonth() + 1;
  const lastDay = isThisMonth ? today.getDate() : new Date(year, month, 0).getDate();
  const day = Math.min(turned.day ?? birthday.getDate(), lastDay);

  const column = (key: 'year' | 'month' | 'day', title: string, value: number, items: ReturnType<typeof upTo>) => ({
    key,
    title,
    value,
    items,
    onChange: (chosen: number) => turn((last) => ({ ...last, [key]: chosen })),
  });
  const close = () => {
    turn({});
    onClose();
  };

  return (
    <PickerModal
      visible={visible}
      title={t('profileComplete.birthdayPlaceholder')}
      cancelText={t('common.cancel')}
      confirmText={t('common.confirm')}
      columns={[
        column('year', t('common.yearUnit'), year, upTo(today.getFullYear(), FIRST_YEAR)),
        column('month', t('common.monthUnit'), month, upTo(lastMonth)),
        column('day', t('common.dayUnit'), day, upTo(lastDay)),
      ]}
      onCancel={close}
      onConfirm={() => {
        onChoose(new Date(year, month - 1, day));
        close();
      }}
    />
  );
}
