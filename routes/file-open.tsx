import { router, useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { Platform, View } from 'react-native';
import { Loading } from '@/ui/controls/loading';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ensureScheduleAccess } from '@/ui/timetable/tab/access';
import { Alert, choose } from '@/utils/dialogs';
import { DOCUMENT_EXTENSIONS, EXCEL_EXTENSIONS, IMAGE_EXTENSIONS } from '@/utils/files/file-types';
import { cacheOpenFileInfoAsync } from '@/utils/files/open-files';
import { backToFormOr } from '@/utils/shell/leave-question';
import { isFileLink } from '@/utils/shell/links';
import { createRuns } from '@/utils/shell/runs';
import { useRouteParams } from '@/utils/shell/use-route-params';

type Target = '/document-upload' | '/schedule-import-excel' | '/schedule-import-image';

/** Only the newest file counts: what is asked about the one before may still be open. */
const runs = createRuns();

/** A file of another app arrives here, and goes on to where it can be used. The next one may arrive on the same page. */
export default function FileOpenScreen() {
  const { uri } = useRouteParams();
  const address = typeof uri === 'string' ? uri : '';
  return <OpenedFile key={address} uri={address} />;
}

function OpenedFile({ uri }: { uri: string }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const navigation = useNavigation();
  const isSeen = useIsFocused();
  const step = useRef<'waiting' | 'busy' | 'over'>('waiting');

  /** Going back from there leads to the tabs. */
  function goOn(target: Target, file: string) {
    step.current = 'over';
    leave();
    setTimeout(() => {
      router.push({ pathname: target, params: { uri: file } });
      // The file waits there for a guest who is signing in.
      if (target !== '/document-upload') void ensureScheduleAccess();
    }, 0);
  }

  const handleFile = useEffectEvent(async () => {
    const run = runs.start();
    step.current = 'busy';
    /** Another page may have opened above this one, for a notification or to sign in: the way back from there ends here, too. */
    const close = () => {
      step.current = 'over';
      if (run.isCurrent() && navigation.isFocused()) leave();
    };
    const refuse = (message: string) =>
      Alert.alert(t('common.error'), message, [{ text: t('common.confirm'), onPress: close }], { onDismiss: close });

    if (!mayOpen(uri)) return leave();
    const file = await cacheOpenFileInfoAsync(uri, t('common.importedDocument')).catch((error) => {
      console.error('[FileOpen] 读取外部文件失败:', error);
    });
    if (!run.isCurrent()) return;
    // Below another page it waits.
    if (!navigation.isFocused()) {
      step.current = 'waiting';
      return;
    }
    if (!file) return refuse(t('common.loadFailed'));
    if (!file.ext) return refuse(t('documentUpload.externalFileTypeUnknown'));
    if (DOCUMENT_EXTENSIONS.includes(file.ext)) return goOn('/document-upload', file.uri);

    const isPicture = IMAGE_EXTENSIONS.includes(file.ext);
    if (!isPicture && !EXCEL_EXTENSIONS.includes(file.ext)) {
      const types = [...EXCEL_EXTENSIONS, ...DOCUMENT_EXTENSIONS, ...IMAGE_EXTENSIONS].join(', ');
      return refuse(t('documentUpload.unsupportedType', { types }));
    }
    const purpose = await choose({
      title: t('documentUpload.openFilePurposeTitle'),
      message: t('documentUpload.openFilePurposeMessage'),
      answers: {
        upload: t('documentUpload.openFilePurposeUpload'),
        import: t('documentUpload.openFilePurposeImportSchedule'),
      },
    });
    if (!purpose) return close();
    // The question stands above whatever page has been opened since.
    if (!run.isCurrent()) return;
    if (purpose === 'upload') goOn('/document-upload', file.uri);
    else goOn(isPicture ? '/schedule-import-image' : '/schedule-import-excel', file.uri);
  });

  useEffect(() => {
    if (!isSeen) return;
    if (step.current === 'waiting') void handleFile();
    else if (step.current === 'over') leave();
  }, [isSeen]);

  return (
    <View style={styles.screen}>
      <Loading text={t('common.loading')} />
    </View>
  );
}

const leave = () => backToFormOr('/(tabs)');

/** A browser also takes what its own server holds. */
const mayOpen = (uri: string) =>
  isFileLink(uri) || (Platform.OS === 'web' && uri.replace(/^blob:/, '').startsWith(`${location.origin}/`));

const useStyles = makeStyles((theme, isDark) => ({
  screen: { flex: 1, justifyContent: 'center', backgroundColor: isDark ? theme.background : '#f5f9ff' },
}));
