import { useState } from 'react';
import type { TimeNodeTemplate } from '@/api/time-nodes';
import { Section, ValueRow } from '@/ui/controls/form';
import { SchoolTemplateRow } from '@/ui/import/school-template-row';
import { useLanguage } from '@/ui/providers/language';
import { applyTemplate, buildCurrentTimeNodes } from '@/utils/editing/period-times';
import type { TimesProps } from './times';
import { useRecommendation } from './use-recommendation';

/** The class periods of other students of the school: to take over, or to give one's own. */
export function SchoolTimes({ tableId, times, change }: TimesProps & { tableId: string | null }) {
  const { t } = useLanguage();
  const [template, setTemplate] = useState<TimeNodeTemplate>();
  const recommend = useRecommendation(times);
  const count = buildCurrentTimeNodes(times).length;

  return (
    <Section title={t('schedule.settings.schoolTimeNodeTitle')}>
      <SchoolTemplateRow
        template={template}
        placeholder={t('schedule.settings.schoolTimeNodeOverridePlaceholder')}
        hint={t('schedule.settings.schoolTimeNodeBrowseHint')}
        question={(name) => ({
          title: t('schedule.settings.schoolTimeNodeOverrideTitle'),
          message: t('schedule.settings.schoolTimeNodeOverrideMessage', { name }),
        })}
        use={{ ...(tableId && { tableId }), source: 'time-settings' }}
        onChoose={(chosen) => {
          change(applyTemplate(times, chosen.nodes ?? []));
          setTemplate(chosen);
        }}
      />
      <ValueRow
        label={t('schedule.settings.recommendCurrentTimeNodes')}
        description={t('schedule.settings.recommendCurrentTimeNodesDesc', { count })}
        onPress={recommend}
      />
    </Section>
  );
}
