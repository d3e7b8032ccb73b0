import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { AppWebView } from '@/ui/controls/web-view';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Alert } from '@/utils/dialogs';
import { navigateToPreview } from '@/utils/import/extraction';
import { readOpenPage, readParserMessage, runInOpenPage } from '@/utils/import/local-parse';
import { parserPage } from '@/utils/import/page/parser';
import { coursesOf, type StandardImport } from '@/utils/import/standard-import';
import type { WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** Tries a rule for a school on the page that is open. */
export function LocalParse({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const { state, page } = screen;
  const visible = useStoreValue(state, ({ localParseVisible }) => localParseVisible);
  function close() {
    page.forget();
    state.set({ localParseVisible: false });
  }
  return (
    <Sheet visible={visible} title={t('schedule.import.localParseTitle')} onClose={close}>
      <Tool screen={screen} onClose={close} />
    </Sheet>
  );
}

type Trial =
  | { at: 'ready' }
  /** `parser` is the page in which a rule for HTML runs, once the school's page has been read. */
  | { at: 'running'; parser?: string }
  | { at: 'done'; timetable: StandardImport }
  | { at: 'failed'; message: string };

const RULES = [
  ['html', 'schedule.import.localParseTypeHtml'],
  ['js_inject', 'schedule.import.localParseTypeJsInject'],
] as const;

function Tool({ screen, onClose }: { screen: WebImport; onClose: () => void }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const [rule, setRule] = useState<(typeof RULES)[number][0]>('html');
  const [code, setCode] = useState('');
  const [trial, setTrial] = useState<Trial>({ at: 'ready' });
  const isRunning = trial.at === 'running';
  /** What was found belongs to the code that has found it. */
  const begin = () => setTrial({ at: 'ready' });

  const fail = (error: unknown) =>
    setTrial({ at: 'failed', message: (error as Error).message || t('schedule.import.parseFailed') });

  async function run() {
    if (!code.trim()) return Alert.alert(t('common.info'), t('schedule.import.localParseCodePlaceholder'));
    if (rule === 'js_inject' && !screen.state.get().scriptInjected) {
      return Alert.alert(t('common.error'), t('schedule.import.loadingPage'));
    }
    setTrial({ at: 'running' });
    try {
      if (rule === 'html') setTrial({ at: 'running', parser: parserPage(await readOpenPage(screen), code) });
      else setTrial({ at: 'done', timetable: await runInOpenPage(screen, code) });
    } catch (error) {
      fail(error);
    }
  }

  function takeResult(message: string) {
    try {
      setTrial({ at: 'done', timetable: readParserMessage(message) });
    } catch (error) {
      fail(error);
    }
  }

  function apply(timetable: StandardImport) {
    onClose();
    navigateToPreview({ screen, extractionUrl: screen.state.get().currentUrl }, timetable);
  }

  return (
    <View style={styles.tool}>
      <Text variant="secondary">{t('schedule.import.localParseHint')}</Text>
      <View role="radiogroup" aria-label={t('schedule.import.localParseTitle')}>
        {RULES.map(([type, title]) => (
          <ChoiceRow
            key={type}
            title={t(title)}
            selected={rule === type}
            disabled={isRunning}
            onPress={() => {
              setRule(type);
              begin();
            }}
          />
        ))}
      </View>
      <TextInput
        framed
        multiline
        numberOfLines={6}
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        label={t('schedule.import.localParseCodePlaceholder')}
        placeholder={t('schedule.import.localParseCodePlaceholder')}
        value={code}
        editable={!isRunning}
        style={styles.code}
        onChangeText={(text) => {
          setCode(text);
          begin();
        }}
      />
      {isRunning && (
        <View style={styles.running}>
          <ActivityIndicator size="small" color={theme.brand} />
          <Text variant="secondary">
            {t(rule === 'html' ? 'schedule.import.localParseGettingHtml' : 'schedule.import.localParseRunning')}
          </Text>
        </View>
      )}
      {trial.at === 'done' && (
        <Text aria-live="polite" style={{ color: theme.success }}>
          {t('schedule.import.localParseSuccess', { count: coursesOf(trial.timetable).length })}
        </Text>
      )}
      {trial.at === 'failed' && (
        <Text aria-live="polite" style={{ color: theme.danger }}>
          {t('common.labelled', { label: t('schedule.import.localParseError'), value: trial.message })}
        </Text>
      )}
      <View style={styles.buttons}>
        <Button title={t('schedule.import.localParseClose')} variant="secondary" style={styles.button} onPress={onClose} />
        {trial.at === 'done' ? (
          <Button
            title={t('schedule.import.localParseApplyResult')}
            style={styles.button}
            onPress={() => apply(trial.timetable)}
          />
        ) : (
          <Button
            title={t('schedule.import.localParseTryButton')}
            busy={isRunning}
            style={styles.button}
            onPress={() => void run()}
          />
        )}
      </View>
      {isRunning && trial.parser && (
        <View style={styles.hidden} pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants">
          <AppWebView
            source={{ html: trial.parser }}
            originWhitelist={['*']}
            cacheEnabled={false}
            sharedCookiesEnabled={false}
            saveFormDataDisabled
            scrollEnabled={false}
            showTopProgress={false}
            onMessage={({ nativeEvent }) => takeResult(nativeEvent.data)}
          />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles(() => ({
  tool: { gap: 12 },
  code: { minHeight: 120, maxHeight: 200 },
  running: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  hidden: { position: 'absolute', left: -10_000, width: 1, height: 1, overflow: 'hidden' },
}));
