import { useState } from 'react';
import { timeNodesApi, type TimeNodeTemplate } from '@/api/time-nodes';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Button } from '@/ui/controls/button';
import { FormRow, Section, ValueRow } from '@/ui/controls/form';
import { SchoolTimeNodePickerModal } from '@/ui/import/school-time-node-picker-modal';
import { useLanguage } from '@/ui/providers/language';
import { confirm } from '@/utils/dialogs';
import { applyTemplate, buildCurrentTimeNodes } from '@/utils/editing/period-times';
import type { TimesProps } from './times';
import { useRecommendation } from './use-recommendation';

/** The class periods of other students of the school: to take over, or to give one's own. */
export function SchoolTimes({ tableId, times, change }: TimesProps & { tableId: string | null }) {
  const { t, currentLanguage } = useLanguage();
  const [isOpen, setIsOpen] = useState(false);
  const [template, setTemplate] = useState<TimeNodeTemplate>();
  const recommend = useRecommendation(times);
  const nameOf = ({ name, name_i18n }: TimeNodeTemplate) => resolveRemoteText(name_i18n, currentLanguage, name);
  const count = buildCurrentTimeNodes(times).length;

  async function apply(chosen: TimeNodeTemplate) {
    const isAgreed = await confirm({
      title: t('schedule.settings.schoolTimeNodeOverrideTitle'),
      message: t('schedule.settings.schoolTimeNodeOverrideMessage', { name: nameOf(chosen) }),
    });
    if (!isAgreed) return;
    change(applyTemplate(times, chosen.nodes ?? []));
    setTemplate(chosen);
    timeNodesApi
      .markTimeNodeUsed(chosen._id, { ...(tableId && { tableId }), source: 'time-settings' })
      .catch((error) => console.warn('The use of a template wasn’t counted:', error));
  }

  return (
    <Section title={t('schedule.settings.schoolTimeNodeTitle')}>
      <FormRow
        label={template ? nameOf(template) : t('schedule.settings.schoolTimeNodeOverridePlaceholder')}
        description={
          template
            ? t('schedule.settings.schoolTimeNodeSelectedMeta', {
                count: template.nodes?.length ?? 0,
                usageCount: template.usageCount ?? 0,
              })
            : t('schedule.settings.schoolTimeNodeBrowseHint')
        }
      >
        <Button
          title={t('schedule.settings.schoolTimeNodeSelectTemplate')}
          variant="secondary"
          size="small"
          onPress={() => setIsOpen(true)}
        />
      </FormRow>
      <ValueRow
        label={t('schedule.settings.recommendCurrentTimeNodes')}
        description={t('schedule.settings.recommendCurrentTimeNodesDesc', { count })}
        onPress={recommend}
      />
      <SchoolTimeNodePickerModal
        visible={isOpen}
        selectedId={template?._id}
        title={t('schedule.settings.schoolTimeNodePickerTitle')}
        onClose={() => setIsOpen(false)}
        onConfirm={apply}
      />
    </Section>
  );
}
