import { getStringAsync } from 'expo-clipboard';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, Modal, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { ImportSheet } from '@/ui/import/import-sheet';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { ensureScheduleAccess } from '@/ui/timetable/tab/access';
import { Alert, toastError, toastInfo } from '@/utils/dialogs';
import { setScheduleImportPreviewPayload, toPreviewPayload } from '@/utils/import/preview-payload';
import { extractWakeUpShareKey, fetchWakeUpSchedule, fixClipboardEncoding } from '@/utils/import/shared-timetable';
import { coursesOf } from '@/utils/import/standard-import';
import { runAfterAndroidViewRemoval } from '@/utils/shell/idle';
import { useBusy } from '@/utils/shell/use-busy';
import { whenInFront } from '@/utils/shell/when-in-front';

/** A timetable that a friend has shared from another timetable app. */
export default function ScheduleImportThirdPartyScreen() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const navigation = useNavigation();
  const [text, setText] = useState('');
  const [busy, whileBusy] = useBusy();
  /** The other app's service is being asked. */
  const [waiting, whileWaiting] = useBusy();
  const key = extractWakeUpShareKey(text);

  async function paste() {
    const copied = await getStringAsync().catch(() => '');
    if (!copied) return toastInfo(t('schedule.import.thirdPartyPasteEmpty'));
    const readable = await fixClipboardEncoding(copied);
    setText(readable);
    if (!extractWakeUpShareKey(readable)) {
      toastError(t('schedule.import.thirdPartyInvalidMessage'), t('schedule.import.thirdPartyInvalidTitle'));
    }
  }

  /** The dialog of the waiting has to be gone before anything else can open. */
  const next = (step: () => void) => runAfterAndroidViewRemoval(() => whenInFront(navigation, step));

  const fetchTimetable = (shareKey: string) =>
    whileWaiting(async () => {
      try {
        const timetable = await fetchWakeUpSchedule(shareKey);
        if (!coursesOf(timetable).length) {
          return next(() => Alert.alert(t('schedule.import.parseFailed'), t('schedule.import.parseNoDataDetail')));
        }
        next(() => {
          setScheduleImportPreviewPayload({ ...toPreviewPayload(timetable), saveType: 'thirdParty' });
          router.push('/schedule-import-preview');
        });
      } catch (error) {
        const { message } = error as Error;
        console.error('[WakeUp导入]', message);
        const isGone = /失效|不存在|无效/.test(message);
        const reason = isGone ? t('schedule.import.thirdPartyExpired') : message || t('schedule.import.networkError');
        next(() => Alert.alert(t('schedule.import.importFailed'), reason));
      }
    });

  const start = (shareKey: string) =>
    whileBusy(async () => {
      if (await ensureScheduleAccess()) await fetchTimetable(shareKey);
    });

  return (
    <ImportSheet
      title={t('schedule.import.thirdPartyTitle')}
      hint={t('schedule.import.thirdPartyHint')}
      note={t('schedule.import.thirdPartySourceHint')}
      action={{
        title: t('schedule.import.thirdPartyImport'),
        disabled: !key,
        busy,
        onPress: () => key && void start(key),
      }}
    >
      <View style={styles.card}>
        <TextInput
          framed
          multiline
          numberOfLines={6}
          label={t('schedule.import.thirdPartyPlaceholder')}
          placeholder={t('schedule.import.thirdPartyPlaceholder')}
          value={text}
          editable={!busy}
          style={styles.message}
          onChangeText={setText}
        />
        {key && (
          <Text variant="secondary" aria-live="polite">
            {t('common.labelled', { label: t('schedule.import.thirdPartyKeyDetected'), value: `${key.slice(0, 8)}…` })}
          </Text>
        )}
        <Button
          title={t('schedule.import.thirdPartyPasteFromClipboard')}
          icon="clipboard-outline"
          variant="soft"
          disabled={busy}
          onPress={() => void paste()}
        />
      </View>
      {/* The other app's service ends the waiting by itself; the back button doesn't. */}
      <Modal visible={waiting} transparent animationType="none" statusBarTranslucent navigationBarTranslucent>
        <View style={styles.screen}>
          <View style={styles.waiting} role="dialog" aria-label={t('schedule.import.thirdPartyParsing')}>
            <ActivityIndicator size="large" color={theme.brand} />
            <Text variant="heading" style={styles.centred}>
              {t('schedule.import.thirdPartyParsing')}
            </Text>
            <Text variant="secondary" style={styles.centred}>
              {t('schedule.import.thirdPartyParseDesc')}
            </Text>
          </View>
        </View>
      </Modal>
    </ImportSheet>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 12, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  message: { minHeight: 156 },
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: theme.backdrop },
  waiting: { width: '100%', maxWidth: 320, gap: 12, padding: 24, borderRadius: 20, alignItems: 'center', backgroundColor: theme.card },
  centred: { textAlign: 'center' },
}));
