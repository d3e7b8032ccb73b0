import { useState } from 'react';
import { DepartmentRow } from '@/ui/account/department-row';
import { EnrollmentYearRow } from '@/ui/account/enrollment-year-row';
import { ChangeLimitNotice, SchoolTip } from '@/ui/account/school-notices';
import { SchoolPickerModal } from '@/ui/account/school-picker-modal';
import { useSchoolInfo } from '@/ui/account/use-school-info';
import { Button } from '@/ui/controls/button';
import { Section, ValueRow } from '@/ui/controls/form';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';

/** Imports and timetables depend on the school: who has none yet is led here. */
export default function SchoolInfoScreen() {
  const { t } = useLanguage();
  const { profile, form, change, remainingChanges, mayChangeSchool, canSave, saving, save } = useSchoolInfo();
  const [picksSchool, setPicksSchool] = useState(false);

  return (
    <Screen
      title={t('schoolInfo.basicInfo')}
      soft
      state={profile}
      // The page closes once it is saved, and what was changed meanwhile would go with it.
      still={saving}
    >
      <ChangeLimitNotice remainingChanges={remainingChanges} />
      <SchoolTip />
      <Section>
        <ValueRow
          label={t('schoolInfo.school')}
          value={form.school_name}
          placeholder={t('schoolInfo.selectSchoolPlaceholder')}
          onPress={() => setPicksSchool(mayChangeSchool())}
        />
        <DepartmentRow department={form.department} onChange={(department) => change({ department })} />
        <EnrollmentYearRow year={form.enrollment_year} onChange={(year) => change({ enrollment_year: year })} />
      </Section>
      <Button title={t('common.confirm')} onPress={save} busy={saving} disabled={!canSave} />
      <SchoolPickerModal
        visible={picksSchool}
        current={form}
        onClose={() => setPicksSchool(false)}
        onChoose={change}
      />
    </Screen>
  );
}
