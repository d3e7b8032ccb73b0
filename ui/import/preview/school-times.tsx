import { useEffect, useEffectEvent, useState } from 'react';
import { timeNodesApi } from '@/api/time-nodes';
import { Section } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import { saved } from '@/utils/http/saved';
import { offerTemplate, settleImport } from '@/utils/import/preview';
import { createRuns } from '@/utils/shell/runs';
import { SchoolTemplateRow } from '../school-template-row';
import type { CardProps } from './card';

/** The clock times of the periods, as the school's students share them. */
export function SchoolTimes({ preview, change }: CardProps) {
  const { t } = useLanguage();
  const [runs] = useState(createRuns);

  const offerDefault = useEffectEvent(async () => {
    try {
      const { data } = await runs.start().still(saved(timeNodesApi.getMySchoolTimeNodes()));
      const byDefault = Array.isArray(data) && data.find(({ is_default, nodes }) => is_default && nodes?.length);
      if (byDefault) change((before) => offerTemplate(before, byDefault));
    } catch (error) {
      console.warn('The import keeps its own period times:', error);
    }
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
