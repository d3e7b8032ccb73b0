import { writesDateSigns } from '@/i18n/writing';
import { WheelRow } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import { enrollmentYears } from '@/utils/account/school-info';

interface EnrollmentYearRowProps {
  year: number | null;
  onChange: (year: number) => void;
}

export function EnrollmentYearRow({ year, onChange }: EnrollmentYearRowProps) {
  const { t, currentLanguage } = useLanguage();
  const labelOf = (one: number) => (writesDateSigns(currentLanguage) ? `${one}${t('time.year')}` : `${one}`);
  return (
    <WheelRow
      label={t('schoolInfo.enrollmentYear')}
      title={t('schoolInfo.selectEnrollmentYear')}
      placeholder={t('schoolInfo.enrollmentYearPlaceholder')}
      items={enrollmentYears(new Date()).map((value) => ({ value, label: labelOf(value) }))}
      value={year}
      text={year ? labelOf(year) : ''}
      onChange={onChange}
    />
  );
}
