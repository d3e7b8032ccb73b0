import { useLanguage } from '@/ui/providers/language';
import { UnitPickerModal, type UnitPickerProps } from './unit-picker-modal';

type DateUnit = 'year' | 'month' | 'day';

interface DatePickerModalProps extends UnitPickerProps<Date> {
  /** Where the wheels stand at first. */
  date: Date;
  firstYear: number;
  /** The last day that can be chosen. */
  lastDate: Date;
}

/** Three wheels that only hold days which exist. */
export function DatePickerModal({ date, firstYear, lastDate, ...modal }: DatePickerModalProps) {
  const { t, currentLanguage } = useLanguage();

  /** Some languages write a sign behind the number: "2025年", "9월". */
  const column = (key: DateUnit, title: string, value: number, first: number, last: number) => {
    const format = new Intl.DateTimeFormat(currentLanguage, { [key]: 'numeric' });
    const dateOf = (one: number) =>
      key === 'year' ? new Date(one, 0) : key === 'month' ? new Date(2000, one - 1) : new Date(2000, 0, one);
    return {
      key,
      title,
      value,
      items: Array.from({ length: last - first + 1 }, (_, index) => ({
        value: first + index,
        label: format.format(dateOf(first + index)),
      })),
    };
  };

  const read = (turned: Partial<Record<DateUnit, number>>) => {
    const year = turned.year ?? date.getFullYear();
    const isLastYear = year === lastDate.getFullYear();
    const lastMonth = isLastYear ? lastDate.getMonth() + 1 : 12;
    const month = Math.min(turned.month ?? date.getMonth() + 1, lastMonth);
    const isLastMonth = isLastYear && month === lastDate.getMonth() + 1;
    const lastDay = isLastMonth ? lastDate.getDate() : new Date(year, month, 0).getDate();
    const day = Math.min(turned.day ?? date.getDate(), lastDay);
    return {
      value: new Date(year, month - 1, day),
      columns: [
        column('year', t('common.yearUnit'), year, firstYear, lastDate.getFullYear()),
        column('month', t('common.monthUnit'), month, 1, lastMonth),
        column('day', t('common.dayUnit'), day, 1, lastDay),
      ],
    };
  };
  return <UnitPickerModal {...modal} read={read} />;
}
