import { useKeepAwake } from 'expo-keep-awake';
import { ActivityIndicator, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { TourElement } from '@/ui/shell/tour-guide';
import { handleExtractSchedule } from '@/utils/import/extraction';
import { cancelExtraction, type WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';
import { AiParseStreamModal } from './ai-parse-stream-modal';

/** Floats over the school's page, at the thumb. */
export function ExtractButton({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { state, purpose } = screen;
  const isAllowed = useStoreValue(
    state,
    ({ place, webViewProxyState }) => webViewProxyState === 'ready' && place.at === 'page' && !place.loadFailed,
  );
  const isBusy = useStoreValue(state, ({ extraction }) => extraction.at === 'extracting');
  const isPageReady = useStoreValue(state, ({ scriptInjected }) => scriptInjected);
  // The tour points at it before the page is there.
  const tourRunning = useStoreValue(state, (now) => now.tourRunning);
  if (!isAllowed && !(tourRunning && purpose === 'schedule')) return null;

  const title = t(purpose === 'grade' ? 'grade.parseButton' : 'schedule.import.extractButton');
  return (
    <View style={styles.place}>
      <TourElement elementId="schedule_import_extract">
        <Pressable
          label={title}
          disabled={isBusy || !isAllowed}
          aria-busy={isBusy}
          style={[styles.button, !(isAllowed && isPageReady && !isBusy) && styles.dimmed]}
          onPress={() => void handleExtractSchedule(screen)}
        >
          {isBusy ? (
            <ActivityIndicator size="small" color="#fff" />
          ) : (
            <Icon name="download-outline" size={20} color="#fff" />
          )}
          <Text style={styles.title}>{title}</Text>
        </Pressable>
      </TourElement>
    </View>
  );
}

/** Stands in front of the page while the timetable is read, and makes way for the questions of the school's script. */
export function ParseProgress({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const extraction = useStoreValue(screen.state, (now) => now.extraction);
  const isAsking = useStoreValue(screen.state, ({ scriptDialogRequest }) => !!scriptDialogRequest);
  const isRunning = extraction.at === 'extracting';
  const forGrades = screen.purpose === 'grade';
  return (
    <>
      {isRunning && <Awake />}
      <AiParseStreamModal
        visible={isRunning && !isAsking}
        title={(isRunning && extraction.progressTitle) || t(forGrades ? 'grade.parsingTitle' : 'schedule.import.parsingTitle')}
        description={t(forGrades ? 'grade.parsingDescription' : 'schedule.import.parsingDesc')}
        courses={forGrades ? undefined : isRunning ? extraction.courses : NONE}
        onRequestClose={() => cancelExtraction(screen)}
      />
    </>
  );
}

const NONE: [] = [];

/** A phone that falls asleep would break the reading off. */
function Awake() {
  useKeepAwake('schedule-import', { suppressDeactivateWarnings: true });
  return null;
}

const useStyles = makeStyles((theme) => ({
  /** As wide as the button may grow: a phone measures what has no width of its own by a single line, and the second one fell out below. */
  place: { position: 'absolute', left: '15%', right: 16, bottom: 16, alignItems: 'flex-end', pointerEvents: 'box-none' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 52,
    paddingHorizontal: 20,
    borderRadius: 26,
    backgroundColor: theme.brandFill,
    boxShadow: '0 4px 16px rgba(15, 23, 42, 0.28)',
  },
  dimmed: { opacity: 0.6 },
  title: { color: theme.onBrand, fontSize: 16, lineHeight: 22, fontWeight: '600', flexShrink: 1 },
}));
