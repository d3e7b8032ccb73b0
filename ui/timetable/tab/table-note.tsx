import { useState } from 'react';
import { View } from 'react-native';
import { translate } from '@/i18n/lookup';
import { Button } from '@/ui/controls/button';
import { Sheet } from '@/ui/controls/sheet';
import { AppSwitch } from '@/ui/controls/switch';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Alert, toastError } from '@/utils/dialogs';
import { isRefusal, RequestError, serverWords } from '@/utils/http/request-error';
import { isSignedOut } from '@/utils/http/session';
import { currentTable } from '@/utils/timetable/current-table';
import { changeCurrentSettings } from '@/utils/timetable/current-table-loading';
import type { OverlayProps } from './overlays';
import { openOverlay, schedule } from './state';

/** What stands below the last period of every week. */
export function ScheduleTableNoteModal({ visible, onClose, typed }: OverlayProps<'note'>) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const [first] = useState(() => typed ?? currentTable.get().settings);
  const [note, setNote] = useState(first.note ?? '');
  const [isShown, setShown] = useState(first.showTableNote !== false);

  function save() {
    onClose();
    void saveTableNote(note.trim(), isShown);
  }

  return (
    <Sheet
      visible={visible}
      title={t('schedule.settings.tableNoteSection')}
      onClose={onClose}
      footer={
        <>
          <Button title={t('common.cancel')} variant="secondary" onPress={onClose} style={styles.button} />
          <Button title={t('common.save')} onPress={save} style={styles.button} />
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

async function saveTableNote(note: string, showTableNote: boolean) {
  try {
    await changeCurrentSettings({ note, showTableNote });
  } catch (error) {
    if (!(error instanceof RequestError)) return toastError(translate('schedule.settings.saveFailed'));
    // Without the server's own words the student should know above all that the note isn't lost.
    const reason = serverWords(error.response?.data);
    if (!isSignedOut(error)) Alert.alert(translate('common.warning'), reason ?? translate('schedule.settings.tableNoteSyncFailed'));
    // After other failures the phone keeps the note, and sends it later.
    const isLost = isRefusal(error) || isSignedOut(error);
    if (isLost && !schedule.get().overlay) openOverlay({ name: 'note', typed: { note, showTableNote } });
  }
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
