import { useEffect, useState } from 'react';
import { Modal, ScrollView, View, type TextStyle, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { makeStyles } from '@/ui/providers/styles';
import {
  dismissAndroidAlert,
  subscribeAndroidAlertQueue,
  type DialogButton,
  type QueuedDialog,
} from '@/utils/dialogs';

/** Shows the dialogs that the app asks for, one after another. Stands once, at the root. */
export function AndroidAlertHost() {
  const [queue, setQueue] = useState<readonly QueuedDialog[]>([]);
  useEffect(() => subscribeAndroidAlertQueue(setQueue), []);
  const [dialog] = queue;

  // The window is made anew for each row of dialogs, so that it lies above the sheets opened before.
  if (!dialog) return null;

  function goBack() {
    if (dialog.options?.cancelable === false) return;
    dismissAndroidAlert(dialog.id);
    dialog.options?.onDismiss?.();
  }

  return (
    <Modal transparent statusBarTranslucent navigationBarTranslucent animationType="fade" onRequestClose={goBack}>
      <DialogCard key={dialog.id} dialog={dialog} />
    </Modal>
  );
}

function DialogCard({ dialog }: { dialog: QueuedDialog }) {
  const styles = useStyles();
  const [typed, setTyped] = useState(dialog.kind === 'prompt' ? dialog.defaultValue : '');
  const { title, message, buttons } = dialog;
  const stacked = buttons.length > 2;

  function press(button: DialogButton) {
    dismissAndroidAlert(dialog.id);
    requestAnimationFrame(() => (dialog.kind === 'prompt' ? button.onPress?.(typed) : button.onPress?.()));
  }

  return (
    <View style={styles.backdrop}>
      <View style={styles.card} role="alertdialog" aria-label={title || message}>
        {(title || message || dialog.kind === 'prompt') && (
          <View style={styles.content}>
            {title ? <Text style={styles.title}>{title}</Text> : null}
            {dialog.kind === 'prompt' ? (
              <TextInput
                label={message || title || ''}
                placeholder={message || undefined}
                value={typed}
                onChangeText={setTyped}
                keyboardType={dialog.keyboardType}
                secureTextEntry={dialog.secureTextEntry}
                autoFocus
                selectTextOnFocus
                style={styles.input}
              />
            ) : (
              message && (
                <ScrollView style={styles.messageArea}>
                  <Text style={styles.message}>{message}</Text>
                </ScrollView>
              )
            )}
          </View>
        )}
        <View style={[styles.buttons, stacked && styles.stacked]}>
          {buttons.map((button, index) => {
            const variant = buttonVariant(button, index, buttons.length);
            return (
              <Pressable
                key={index}
                label={button.text ?? ''}
                onPress={() => press(button)}
                style={[styles.button, !stacked && styles.shared, styles[variant]]}
              >
                <Text style={[styles.buttonText, styles[`${variant}Text`]]}>{button.text}</Text>
              </Pressable>
            );
          })}
        </View>
      </View>
    </View>
  );
}

type Variant = 'primary' | 'secondary' | 'ghost' | 'destructive';

export function buttonVariant({ style }: DialogButton, index: number, count: number): Variant {
  if (style === 'destructive') return 'destructive';
  if (style === 'cancel') return count > 1 ? 'ghost' : 'secondary';
  return count === 1 || (count === 2 && index === 1) ? 'primary' : 'secondary';
}

const useStyles = makeStyles((theme, isDark) => {
  const ink = isDark ? '#FFFFFF' : '#111827';
  const fill = (backgroundColor: string): ViewStyle => ({ backgroundColor });
  const label = (color: string, bold = false): TextStyle => ({ color, fontWeight: bold ? '700' : '500' });
  return {
    backdrop: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      padding: 24,
      backgroundColor: theme.backdrop,
    },
    card: {
      width: '100%',
      maxWidth: 380,
      borderRadius: 20,
      padding: 20,
      gap: 20,
      backgroundColor: isDark ? '#1C1C1E' : '#FFFFFF',
    },
    content: { gap: 10, paddingTop: 4 },
    title: { color: ink, fontSize: 18, lineHeight: 25, fontWeight: '700', textAlign: 'center' },
    messageArea: { maxHeight: 260 },
    message: { color: isDark ? '#AEAEB2' : '#5B6475', fontSize: 15, lineHeight: 22, textAlign: 'center' },
    input: {
      minHeight: 48,
      borderRadius: 12,
      paddingHorizontal: 14,
      fontSize: 16,
      color: ink,
      backgroundColor: isDark ? '#2C2C2E' : '#F6F8FB',
    },
    buttons: { flexDirection: 'row', gap: 10 },
    stacked: { flexDirection: 'column' },
    button: {
      minHeight: 46,
      borderRadius: 14,
      paddingHorizontal: 12,
      paddingVertical: 10,
      alignItems: 'center',
      justifyContent: 'center',
    },
    shared: { flex: 1 },
    buttonText: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
    primary: fill(ink),
    primaryText: label(isDark ? '#1C1C1E' : '#FFFFFF', true),
    secondary: fill(isDark ? '#2C2C2E' : '#F3F5F8'),
    secondaryText: label(ink),
    ghost: fill(isDark ? 'rgba(255,255,255,0.06)' : '#F7F8FA'),
    ghostText: label(isDark ? '#AEAEB2' : '#6B7280'),
    destructive: fill(isDark ? '#FF6B6B' : '#F15B5B'),
    destructiveText: label('#FFFFFF', true),
  };
});
