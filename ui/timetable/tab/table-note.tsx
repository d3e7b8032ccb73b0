import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Sheet } from '@/ui/controls/sheet';
import { AppSwitch } from '@/ui/controls/switch';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Alert } from '@/utils/dialogs';
import { changesOf } from '@/utils/shell/changes-of';
import { leaveForm } from '@/utils/shell/leave-question';
import { useAttempt } from '@/utils/shell/use-attempt';
import { saveSettings } from '@/utils/timetable/unsent';
import type { OverlayProps } from './overlays';

/** What stands below the last period of every week. */
export function ScheduleTableNoteModal({ visible, onClose, tableId, kept }: OverlayProps<'note'>) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const [note, setNote] = useState(kept.note);
  const [isShown, setShown] = useState(kept.showTableNote);

  // A phone's keyboard ends a word with a blank: that alone is no change.
  const changes = changesOf({ ...kept, note: kept.note.trim() }, { note: note.trim(), showTableNote: isShown });

  const [isSaving, attempt] = useAttempt(t('schedule.settings.saveFailed'));
  const save = () =>
    attempt(async () => {
      const isSent = await saveSettings(tableId, changes);
      onClose();
      if (!isSent) Alert.alert(t('common.warning'), t('schedule.settings.tableNoteSyncFailed'));
    });
  const leave = () => !isSaving && leaveForm(Object.keys(changes).length > 0, save, onClose);

  return (
    <Sheet
      visible={visible}
      title={t('schedule.settings.tableNoteSection')}
      onClose={leave}
      still={isSaving}
      footer={
        <>
          <Button title={t('common.cancel')} variant="secondary" onPress={leave} style={styles.button} />
          <Button title={t('common.save')} busy={isSaving} onPress={save} style={styles.button} />
        </>
      }
    >
      <View style={styles.row}>
        <Text style={styles.label}>{t('schedule.settings.showTableNote')}</Text>
        <AppSwitch label={t('schedule.settings.showTableNote')} value={isShown} onValueChange={setShown} />
      </View>
      <TextInput
        label={t('schedule.settings.tableNoteLabel')}
        placeholder={t('schedule.settings.tableNotePlaceholder')}
        placeholderTextColor={theme.textHint}
        value={note}
        onChangeText={setNote}
        multiline
        numberOfLines={4}
        textAlignVertical="top"
        style={styles.input}
      />
    </Sheet>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1, fontSize: 16, lineHeight: 22 },
  input: {
    minHeight: 112,
    marginTop: 8,
    padding: 14,
    borderRadius: 12,
    fontSize: 16,
    lineHeight: 22,
    color: theme.text,
    backgroundColor: theme.fill,
  },
  button: { flex: 1 },
}));
