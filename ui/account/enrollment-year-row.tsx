import { useState } from 'react';
import { writesDateSigns } from '@/i18n/languages';
import { ScheduleWheelPickerModal } from '@/ui/controls/schedule-wheel-picker-modal';
import { ValueRow } from '@/ui/import/preview/form';
import { useLanguage } from '@/ui/providers/language';
import { enrollmentYears } from '@/utils/account/school-info';

interface EnrollmentYearRowProps {
  year: number | null;
  onChange: (year: number) => void;
}

export function EnrollmentYearRow({ year, onChange }: EnrollmentYearRowProps) {
  const { t, currentLanguage } = useLanguage();
  /** Absent while the wheel is closed. */
  const [turned, turn] = useState<number>();
  const close = () => turn(undefined);
  const years = enrollmentYears(new Date());
  const labelOf = (one: number) => (writesDateSigns(currentLanguage) ? `${one}${t('time.year')}` : `${one}`);
  const shown = turned ?? year ?? years[0];
  return (
    <>
      <ValueRow
        label={t('schoolInfo.enrollmentYear')}
        value={year ? labelOf(year) : ''}
        placeholder={t('schoolInfo.enrollmentYearPlaceholder')}
        onPress={() => turn(shown)}
        last
      />
      <ScheduleWheelPickerModal
        visible={turned !== undefined}
        title={t('schoolInfo.selectEnrollmentYear')}
        data={years.map((value) => ({ value, label: labelOf(value) }))}
        value={shown}
        onValueChange={turn}
        onClose={close}
        confirmText={t('common.confirm')}
        onConfirm={() => {
          onChange(shown);
          close();
        }}
      />
    </>
  );
}
