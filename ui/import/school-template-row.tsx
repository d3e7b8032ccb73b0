import { useState } from 'react';
import { View } from 'react-native';
import { timeNodesApi, type TimeNodeTemplate, type TimeNodeUse } from '@/api/time-nodes';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Button } from '@/ui/controls/button';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { confirm } from '@/utils/dialogs';
import { SchoolTimeNodePickerModal } from './school-time-node-picker-modal';

interface SchoolTemplateRowProps {
  /** The template that was taken over last. */
  template?: TimeNodeTemplate;
  /** Stands there while there is none, with the hint below it. */
  placeholder: string;
  hint: string;
  /** Asked before a template replaces what is there. */
  question: (name: string) => { title: string; message: string };
  use: TimeNodeUse;
  onChoose: (template: TimeNodeTemplate) => void;
}

/** Takes over the class periods that other students of the school use. */
export function SchoolTemplateRow({ template, placeholder, hint, question, use, onChoose }: SchoolTemplateRowProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const [isOpen, setIsOpen] = useState(false);
  const nameOf = ({ name, name_i18n }: TimeNodeTemplate) => resolveRemoteText(name_i18n, currentLanguage, name);

  async function apply(chosen: TimeNodeTemplate) {
    if (!(await confirm(question(nameOf(chosen))))) return;
    onChoose(chosen);
    timeNodesApi
      .markTimeNodeUsed(chosen._id, use)
      .catch((error) => console.warn('The use of a template wasn’t counted:', error));
  }

  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text style={styles.name}>{template ? nameOf(template) : placeholder}</Text>
        <Text variant="secondary" style={styles.hint}>
          {template
            ? t('schedule.settings.schoolTimeNodeSelectedMeta', {
                count: template.nodes?.length ?? 0,
                usageCount: template.usageCount ?? 0,
              })
            : hint}
        </Text>
      </View>
      <Button
        title={t('schedule.settings.schoolTimeNodeSelectTemplate')}
        variant="secondary"
        size="small"
        onPress={() => setIsOpen(true)}
      />
      <SchoolTimeNodePickerModal
        visible={isOpen}
        selectedId={template?._id}
        title={t('schedule.settings.schoolTimeNodePickerTitle')}
        onClose={() => setIsOpen(false)}
        onConfirm={apply}
      />
    </View>
  );
}

const useStyles = makeStyles(() => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, minWidth: 160, gap: 2 },
  name: { fontSize: 16, lineHeight: 22 },
  hint: { fontSize: 13, lineHeight: 18 },
}));
