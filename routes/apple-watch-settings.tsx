import { router } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Section, ValueRow } from '@/ui/controls/form';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { GuideRow } from '@/ui/home/widgets/guide-row';
import { NoteRow } from '@/ui/home/widgets/note-row';
import { WatchDeviceSection, WatchSyncSection } from '@/ui/home/widgets/watch-sections';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { toastError, toastSuccess } from '@/utils/dialogs';
import {
  getAppleWatchStatus,
  getSyncObstacle,
  subscribeAppleWatchStatus,
  syncCurrentTimetableToAppleWatch,
} from '@/utils/home/apple-watch';
import { serviceAddress } from '@/utils/http/config';
import { useBusy } from '@/utils/shell/use-busy';
import { useComeBack } from '@/utils/shell/use-come-back';
import { useLoad } from '@/utils/shell/use-load';

/** What the watch shows of the timetable. */
export default function AppleWatchSettingsScreen() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { data: status, loading, reload, renew, change } = useLoad(getAppleWatchStatus);
  const [syncing, whileSyncing] = useBusy();
  const obstacle = getSyncObstacle(status);
  const help = serviceAddress('watchHelpUrl');
  const title = t('appleWatch.title');

  useComeBack(renew);
  const show = useEffectEvent(change);
  useEffect(() => subscribeAppleWatchStatus((news) => show(() => news)), []);

  const sync = () =>
    whileSyncing(async () => {
      const isSent = await syncCurrentTimetableToAppleWatch();
      reload();
      if (isSent) toastSuccess(t('appleWatch.requestQueued'));
      else toastError(t('appleWatch.requestFailed'));
    });

  const refreshButton = (
    <Pressable label={t('appleWatch.refreshStatus')} disabled={loading} onPress={reload} style={styles.refresh}>
      {loading ? <ActivityIndicator size="small" color={theme.brand} /> : <Icon name="refresh" size={22} />}
    </Pressable>
  );

  return (
    <Screen title={title} headerRight={() => refreshButton} soft contentStyle={{ gap: 24 }}>
      <WatchDeviceSection status={status} />
      <WatchSyncSection status={status} />
      <Section>
        <View style={styles.sync}>
          <Button
            icon="sync"
            title={t(syncing ? 'appleWatch.syncing' : 'appleWatch.syncNow')}
            busy={syncing}
            disabled={!!obstacle || loading}
            onPress={sync}
          />
          <Text variant="secondary">{t('appleWatch.syncForegroundHint')}</Text>
        </View>
        {obstacle && <NoteRow text={t(obstacle)} />}
        <ValueRow icon="refresh-outline" label={t('appleWatch.refreshStatus')} onPress={reload} />
        {help && (
          <GuideRow
            label={t('appleWatch.help')}
            description={t('appleWatch.helpDesc')}
            onPress={() =>
              router.navigate({ pathname: '/explore-webview-plus', params: { url: help, title, fullScreen: '0' } })
            }
          />
        )}
      </Section>
    </Screen>
  );
}

const useStyles = makeStyles(() => ({
  refresh: { width: 44, height: 44, alignItems: 'flex-end', justifyContent: 'center' },
  sync: { gap: 12, padding: 16 },
}));
