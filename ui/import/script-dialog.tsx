import { useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { useAndroidModalKeyboardStyle } from '@/ui/controls/keyboard-style';
import { Overlay } from '@/ui/controls/overlay';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { answerOf, answerScriptDialog, isCancelling, type ScriptDialogRequest } from '@/utils/import/script-dialog';
import type { WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** Puts the questions of a school's script to the student. */
export function ScriptDialog({ screen }: { screen: WebImport }) {
  const request = useStoreValue(screen.state, ({ scriptDialogRequest }) => scriptDialogRequest);
  const answer = (value: string | string[] | null) => answerScriptDialog(screen, value);
  return (
    <Overlay visible={!!request} place="centre" margin={20} onClose={() => answer(null)}>
      {request && <DialogCard key={request.requestId} request={request} onAnswer={answer} />}
    </Overlay>
  );
}

interface DialogCardProps {
  request: ScriptDialogRequest;
  onAnswer: (answer: string | string[] | null) => void;
}

function DialogCard({ request, onAnswer }: DialogCardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { height } = useWindowDimensions();
  const keyboard = useAndroidModalKeyboardStyle(request.kind === 'prompt');
  const [typed, setTyped] = useState(request.defaultValue);
  const [selected, setSelected] = useState(request.selectedValues);
  const { kind, message, placeholder, options, actions } = request;
  const title = request.title || t('common.info');
  const takesSeveral = kind === 'multiSelect';

  function press(value: string) {
    if (!takesSeveral) setSelected([value]);
    else setSelected(selected.includes(value) ? selected.filter((one) => one !== value) : [...selected, value]);
  }

  return (
    <View role="dialog" aria-label={title} style={[styles.card, { maxHeight: height * 0.75 }, keyboard]}>
      <Text variant="heading" role="heading" style={styles.title}>
        {title}
      </Text>
      {!!message && (
        <ScrollView style={styles.message}>
          <Text style={styles.title}>{message}</Text>
        </ScrollView>
      )}
      {kind === 'prompt' && (
        <TextInput framed autoFocus label={title} placeholder={placeholder} value={typed} onChangeText={setTyped} />
      )}
      {(kind === 'select' || takesSeveral) && (
        <ScrollView
          role={takesSeveral ? 'group' : 'radiogroup'}
          aria-label={title}
          style={[styles.options, { maxHeight: height * 0.4 }]}
        >
          {options.map(({ label, value, description, disabled }, place) => (
            <ChoiceRow
              key={place}
              several={takesSeveral}
              title={label}
              detail={description}
              disabled={disabled}
              selected={selected.includes(value)}
              onPress={() => press(value)}
            />
          ))}
        </ScrollView>
      )}
      <View style={[styles.buttons, actions.length > 2 && styles.stacked]}>
        {actions.map((action, place) => {
          const isDestructive = kind === 'dialog' && action.style === 'destructive';
          return (
            <Button
              key={place}
              title={action.text}
              variant={isCancelling(action) ? 'secondary' : isDestructive ? 'destructive' : 'primary'}
              style={actions.length <= 2 && styles.shared}
              onPress={() => onAnswer(answerOf(request, action, { typed, selected }))}
            />
          );
        })}
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { width: '100%', maxWidth: 400, gap: 16, padding: 20, borderRadius: 20, backgroundColor: theme.card },
  title: { textAlign: 'center' },
  message: { flexGrow: 0 },
  options: { flexGrow: 0, flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: 12 },
  stacked: { flexDirection: 'column' },
  shared: { flex: 1 },
}));
