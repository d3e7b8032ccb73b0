import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { formatDate } from '@/i18n/writing';
import { FormRow, Section } from '@/ui/controls/form';
import type { IconName } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import type { AppleWatchStatus } from '@/utils/home/apple-watch';
import { NoteRow } from './note-row';

interface WatchSectionProps {
  /** Absent until it is known. */
  status?: AppleWatchStatus;
}

export function WatchDeviceSection({ status }: WatchSectionProps) {
  const { t } = useLanguage();
  const isOutOfReach = status?.isPaired && status.isWatchAppInstalled && !status.isReachable;
  return (
    <Section title={t('appleWatch.deviceStatus')}>
      <StatusRow
        icon="link-outline"
        label={t('appleWatch.paired')}
        {...(status?.isPaired
          ? { value: t('appleWatch.pairedYes'), tone: 'success' }
          : { value: t('appleWatch.pairedNo'), tone: 'danger' })}
      />
      <StatusRow
        icon="watch-outline"
        label={t('appleWatch.appInstalled')}
        {...(status?.isWatchAppInstalled
          ? { value: t('appleWatch.installedYes'), tone: 'success' }
          : { value: t('appleWatch.installedNo'), tone: 'danger' })}
      />
      <StatusRow
        icon="radio-outline"
        label={t('appleWatch.connection')}
        {...(status?.isReachable
          ? { value: t('appleWatch.reachable'), tone: 'success' }
          : { value: t('appleWatch.unreachable'), tone: 'warning' })}
      />
      {isOutOfReach && <NoteRow text={t('appleWatch.unreachableHint')} />}
    </Section>
  );
}

const SYNC_STATES: Record<AppleWatchStatus['syncState'], { text: TextKey; tone: Tone; icon: IconName }> = {
  never: { text: 'appleWatch.syncNever', tone: 'neutral', icon: 'cloud-outline' },
  pending: { text: 'appleWatch.syncPending', tone: 'warning', icon: 'hourglass-outline' },
  success: { text: 'appleWatch.syncSuccess', tone: 'success', icon: 'checkmark-circle-outline' },
  failed: { text: 'appleWatch.syncFailed', tone: 'danger', icon: 'alert-circle-outline' },
};

const SYNC_ERRORS = new Map<string | undefined, TextKey>([
  ['incompatible', 'appleWatch.errorIncompatible'],
  ['invalidData', 'appleWatch.errorInvalidData'],
  ['storageUnavailable', 'appleWatch.errorStorageUnavailable'],
]);

/** What has become of the timetable on its way to the watch. */
export function WatchSyncSection({ status }: WatchSectionProps) {
  const { t, currentLanguage } = useLanguage();
  const { text, ...look } = SYNC_STATES[status?.syncState ?? 'never'];
  const tableName = status?.lastSuccessfulTableName || status?.lastQueuedTableName;
  const at = status?.lastSuccessfulAt;
  const failure = SYNC_ERRORS.get(status?.syncErrorCode) ?? 'appleWatch.errorUnknown';
  return (
    <Section title={t('appleWatch.syncStatus')}>
      <StatusRow label={t('appleWatch.syncStatus')} value={t(text)} {...look} />
      <StatusRow
        icon="calendar-outline"
        label={t('appleWatch.schedule')}
        value={tableName || t('appleWatch.notAvailable')}
      />
      <StatusRow
        icon="time-outline"
        label={t('appleWatch.lastSuccess')}
        value={at ? formatDate(new Date(at * 1000), currentLanguage, 'moment') : t('appleWatch.notAvailable')}
      />
      {status?.syncState === 'failed' && <NoteRow text={t(failure)} color="danger" />}
    </Section>
  );
}

type Tone = 'success' | 'warning' | 'danger' | 'neutral';

interface StatusRowProps {
  icon: IconName;
  label: string;
  value: string;
  tone?: Tone;
}

/** How something stands, in a colour that says whether that is good. */
function StatusRow({ icon, label, value, tone = 'neutral' }: StatusRowProps) {
  const { theme } = useTheme();
  const styles = useStyles();
  const color = tone === 'neutral' ? theme.textSecondary : theme[tone];
  return (
    <FormRow icon={icon} label={label}>
      <View style={styles.value}>
        {tone !== 'neutral' && <View style={[styles.dot, { backgroundColor: color }]} />}
        <Text numberOfLines={2} style={[styles.text, { color }]}>
          {value}
        </Text>
      </View>
    </FormRow>
  );
}

const useStyles = makeStyles(() => ({
  value: { flexDirection: 'row', alignItems: 'center', gap: 8, maxWidth: '45%', paddingVertical: 10 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { flexShrink: 1, fontSize: 16, lineHeight: 22, textAlign: 'right' },
}));
