import { useEffect, useEffectEvent, useState } from 'react';
import { Section } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import { offerTemplate, settleImport } from '@/utils/import/preview';
import { findSchoolTimes } from '@/utils/import/school-times';
import { createRuns } from '@/utils/shell/runs';
import { SchoolTemplateRow } from '../school-template-row';
import type { CardProps } from './card';

/** The clock times of the periods, as the school's students share them. */
export function SchoolTimes({ preview, change }: CardProps) {
  const { t } = useLanguage();
  const [runs] = useState(createRuns);

  const offerDefault = useEffectEvent(async () => {
    const byDefault = await runs.start().still(findSchoolTimes());
    if (byDefault) change((before) => offerTemplate(before, byDefault));
  });
  useEffect(() => {
    void offerDefault();
    return runs.stop;
  }, [runs]);

  const count = settleImport(preview).timetable.timeNodes?.length;
  return (
    <Section title={t('schedule.settings.schoolTimeNodeTitle')}>
      <SchoolTemplateRow
        template={preview.template}
        placeholder={t('schedule.settings.schoolTimeNodeCurrentTemplatePlaceholder')}
        hint={
          count
            ? t('schedule.settings.schoolTimeNodePreviewMeta', { count })
            : t('schedule.settings.schoolTimeNodeAdjustLater')
        }
        question={(name) => ({
          title: t('schedule.settings.schoolTimeNodeApplyTitle'),
          message: t('schedule.settings.schoolTimeNodeApplyMessage', { name }),
        })}
        use={{ source: 'schedule-import-preview' }}
        onChoose={(template) => change((before) => ({ ...before, template }))}
      />
    </Section>
  );
}
