import { Image } from 'expo-image';
import { useKeepAwake } from 'expo-keep-awake';
import { useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { ChosenFile, TimetableFile } from '@/utils/import/timetable-file';
import { useRouteParams } from '@/utils/shell/use-route-params';
import { AiParseStreamModal } from './ai-parse-stream-modal';
import { ImportSheet } from './import-sheet';
import { useFileImport } from './use-file-import';

const ICONS = { excel: 'document-text-outline', image: 'image-outline' } as const;

/** The student chooses a file, and the server reads the timetable in it. */
export function FileImport({ type }: { type: TimetableFile }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { uri } = useRouteParams();
  const { file, choosing, choose, busy, start, progress, cancel } = useFileImport(type, [uri].flat()[0]);

  return (
    <ImportSheet
      title={t(`schedule.import.${type}Title`)}
      hint={t(`schedule.import.${type}Hint`)}
      action={{
        title: t(`schedule.import.${type}ImportButton`),
        // A large file takes its time, while the last one is still shown.
        disabled: !file || choosing,
        busy,
        onPress: () => file && void start(file),
      }}
    >
      <View style={styles.card}>
        {!file && <Icon name={ICONS[type]} size={40} color="textHint" style={styles.empty} />}
        {file && (type === 'image' ? <Picture {...file} /> : <FileName {...file} />)}
        <Button
          title={t(`schedule.import.${type}${file ? 'FileSelected' : 'SelectFile'}`)}
          variant="soft"
          disabled={choosing || !!progress}
          style={styles.choose}
          onPress={() => void choose()}
        />
      </View>
      {progress && <Awake type={type} />}
      <AiParseStreamModal
        visible={!!progress}
        title={progress?.progressTitle || t(`schedule.import.${type}Parsing`)}
        description={t(`schedule.import.${type}ParseDesc`)}
        courses={progress?.courses ?? NONE}
        onRequestClose={cancel}
      />
    </ImportSheet>
  );
}

const NONE: [] = [];

function FileName({ name }: ChosenFile) {
  const styles = useStyles();
  return (
    <View style={styles.file}>
      <Icon name="document-text" size={24} color="success" />
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

function Picture({ uri }: ChosenFile) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { width } = useWindowDimensions();
  const title = t('schedule.import.imagePreview');
  return (
    <View style={styles.preview}>
      <Text variant="label">{title}</Text>
      <Image source={uri} contentFit="contain" accessibilityLabel={title} style={{ width: '100%', height: width * 0.6 }} />
    </View>
  );
}

/** A phone that falls asleep would break the reading off. */
function Awake({ type }: { type: TimetableFile }) {
  useKeepAwake(`schedule-import-${type}`, { suppressDeactivateWarnings: true });
  return null;
}

const useStyles = makeStyles((theme) => ({
  card: { alignItems: 'center', gap: 16, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  empty: { marginTop: 8 },
  choose: { alignSelf: 'stretch' },
  file: { flexDirection: 'row', alignItems: 'center', gap: 12, alignSelf: 'stretch', minHeight: 44 },
  name: { flex: 1, fontSize: 16, lineHeight: 22 },
  preview: { alignSelf: 'stretch', gap: 8 },
}));
