import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { timeNodesApi, type TimeNodeTemplate } from '@/api/time-nodes';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Button } from '@/ui/controls/button';
import { Section } from '@/ui/controls/form';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { confirm } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { offerTemplate, settleImport } from '@/utils/import/preview';
import { createRuns } from '@/utils/shell/runs';
import { SchoolTimeNodePickerModal } from '../school-time-node-picker-modal';
import type { CardProps } from './card';

/** The clock times of the periods, as the school's students share them. */
export function SchoolTimes({ preview, change }: CardProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const [isOpen, setIsOpen] = useState(false);
  const [runs] = useState(createRuns);
  const { template } = preview;
  const nameOf = ({ name, name_i18n }: TimeNodeTemplate) => resolveRemoteText(name_i18n, currentLanguage, name);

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

  async function apply(chosen: TimeNodeTemplate) {
    const isAgreed = await confirm({
      title: t('schedule.settings.schoolTimeNodeApplyTitle'),
      message: t('schedule.settings.schoolTimeNodeApplyMessage', { name: nameOf(chosen) }),
    });
    if (!isAgreed) return;
    change((before) => ({ ...before, template: chosen }));
    timeNodesApi
      .markTimeNodeUsed(chosen._id, { source: 'schedule-import-preview' })
      .catch((error) => console.warn('The use of a template wasn’t counted:', error));
  }

  const count = settleImport(preview).timetable.timeNodes?.length;
  const detail = template
    ? t('schedule.settings.schoolTimeNodeSelectedMeta', {
        count: template.nodes?.length ?? 0,
        usageCount: template.usageCount ?? 0,
      })
    : count
      ? t('schedule.settings.schoolTimeNodePreviewMeta', { count })
      : t('schedule.settings.schoolTimeNodeAdjustLater');

  return (
    <Section title={t('schedule.settings.schoolTimeNodeTitle')}>
      <View style={styles.content}>
        <View style={styles.texts}>
          <Text>{template ? nameOf(template) : t('schedule.settings.schoolTimeNodeCurrentTemplatePlaceholder')}</Text>
          <Text variant="secondary">{detail}</Text>
        </View>
        <Button
          title={t('schedule.settings.schoolTimeNodeSelectTemplate')}
          variant="secondary"
          size="small"
          onPress={() => setIsOpen(true)}
        />
      </View>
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

const useStyles = makeStyles(() => ({
  content: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, padding: 16 },
  texts: { flex: 1, minWidth: 160, gap: 2 },
}));
