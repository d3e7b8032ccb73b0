import { View } from 'react-native';
import { Section, SwitchRow } from '@/ui/controls/form';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { TableLook } from '@/utils/appearance/table-settings';

interface NoteSectionProps {
  look: TableLook;
  onChange: (changes: Partial<TableLook>) => void;
}

/** The student's own words below the last period. */
export function NoteSection({ look, onChange }: NoteSectionProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <Section title={t('schedule.settings.tableNoteSection')}>
      <SwitchRow
        label={t('schedule.settings.showTableNote')}
        description={t('schedule.settings.showTableNoteDesc')}
        value={look.showTableNote}
        onChange={(showTableNote) => onChange({ showTableNote })}
      />
      <View style={styles.note}>
        <Text variant="body">{t('schedule.settings.tableNoteLabel')}</Text>
        <TextInput
          label={t('schedule.settings.tableNoteLabel')}
          placeholder={t('schedule.settings.tableNotePlaceholder')}
          framed
          multiline
          numberOfLines={3}
          value={look.note}
          onChangeText={(note) => onChange({ note })}
        />
      </View>
    </Section>
  );
}

const useStyles = makeStyles((theme) => ({
  note: { gap: 8, marginHorizontal: 16, paddingVertical: 14, borderTopWidth: 1, borderTopColor: theme.separator },
}));
