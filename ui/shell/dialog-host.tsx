import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Platform, ScrollView, useWindowDimensions, View, type TextStyle, type ViewStyle } from 'react-native';
import { Overlay } from '@/ui/controls/overlay';
import { useAndroidModalKeyboardStyle } from '@/ui/controls/keyboard-style';
import { Pressable } from '@/ui/controls/pressable';
import { BALANCED, Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLargeTexts } from '@/ui/controls/use-large-texts';
import { makeStyles } from '@/ui/providers/styles';
import {
  buttonVariant,
  dismissAndroidAlert,
  subscribeAndroidAlertQueue,
  type DialogButton,
  type QueuedDialog,
} from '@/utils/dialogs';
import { insteadOfBrowserBack, isBrowserAt } from '@/utils/shell/browser-back';

/** Shows the dialogs that the app asks for, one after another. Stands once, at the root. */
export function AndroidAlertHost() {
  const [queue, setQueue] = useState<readonly QueuedDialog[]>([]);
  useEffect(() => subscribeAndroidAlertQueue(setQueue), []);
  const dialog = queue.at(0);

  function goBack() {
    if (!dialog || dialog.options?.cancelable === false) return;
    dismissAndroidAlert(dialog.id);
    dialog.options?.onDismiss?.();
  }

  const path = usePathname();
  const close = useEffectEvent(goBack);
  const id = dialog?.id;
  useEffect(() => {
    if (id !== undefined && isBrowserAt(path)) return insteadOfBrowserBack(path, () => close());
  }, [id, path]);

  return (
    <Overlay visible={dialog !== undefined} place="centre" margin={24} closesOnTapBeside={false} isDialog onClose={goBack}>
      {dialog && <DialogCard key={dialog.id} dialog={dialog} />}
    </Overlay>
  );
}

function DialogCard({ dialog }: { dialog: QueuedDialog }) {
  const styles = useStyles();
  const { height, fontScale } = useWindowDimensions();
  const lineHeight = LINE_HEIGHT * fontScale;
  const [typed, setTyped] = useState(dialog.kind === 'prompt' ? dialog.defaultValue : '');
  const mainButton = useRef<View>(null);
  const { kind, title, message, buttons } = dialog;
  const aboveKeyboard = useAndroidModalKeyboardStyle(kind === 'prompt');
  const stacked = buttons.length > 2;
  const wraps = useLargeTexts() && !stacked;
  const variants = buttons.map((button, index) => buttonVariant(button, index, buttons.length));
  const main = variants.indexOf('primary');

  // Enter answers with the main button, as a student at a keyboard expects.
  useEffect(() => {
    if (Platform.OS === 'web' && kind === 'alert') mainButton.current?.focus();
  }, [kind]);

  function press(button: DialogButton) {
    // The card still stands there while it leaves.
    if (!dismissAndroidAlert(dialog.id)) return;
    requestAnimationFrame(() => (kind === 'prompt' ? button.onPress?.(typed) : button.onPress?.()));
  }

  return (
    <View
      // Otherwise the last button of a small phone with large letters lies below its edge.
      style={[styles.card, { maxHeight: height - 48 }, aboveKeyboard]}
      role="alertdialog"
      // Read out whole when it opens: a phone knows no description beside the name.
      aria-label={Platform.OS === 'web' ? title || message : [title, message].filter(Boolean).join(', ')}
      {...(title && message && { 'aria-describedby': 'dialog-message' })}
    >
      {(title || message || kind === 'prompt') && (
        <View style={styles.content}>
          {title ? (
            <Text {...BALANCED} role="heading" style={styles.title}>
              {title}
            </Text>
          ) : null}
          {kind === 'prompt' && dialog.placeholder !== undefined && message ? (
            <Text {...BALANCED} id="dialog-message" style={styles.message}>{message}</Text>
          ) : null}
          {kind === 'prompt' ? (
            <TextInput
              label={message || title || ''}
              placeholder={dialog.placeholder ?? (message || undefined)}
              value={typed}
              onChangeText={setTyped}
              onSubmitEditing={() => press(buttons[main] ?? buttons[buttons.length - 1])}
              keyboardType={dialog.keyboardType}
              secureTextEntry={dialog.secureTextEntry}
              autoFocus
              selectTextOnFocus
              style={styles.input}
            />
          ) : message ? (
            // A longer text is cut in the middle of a line: so one sees that it goes on.
            <ScrollView style={{ maxHeight: (Math.floor(MESSAGE_ROOM / lineHeight) + 0.5) * lineHeight }}>
              {/* It may say what the student wrote, and couldn't save. */}
              <Text {...BALANCED} selectable id="dialog-message" style={styles.message}>{message}</Text>
            </ScrollView>
          ) : null}
        </View>
      )}
      <View style={[styles.buttons, stacked && styles.stacked, wraps && styles.wrapping]}>
        {buttons.map((button, index) => (
          <Pressable
            key={index}
            ref={index === main ? mainButton : undefined}
            label={button.text ?? ''}
            onPress={() => press(button)}
            pressedOpacity={0.9}
            style={[styles.button, !stacked && (wraps ? styles.whole : styles.shared), styles[variants[index]]]}
          >
            <Text style={[styles.buttonText, styles[`${variants[index]}Text`]]}>{button.text}</Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const LINE_HEIGHT = 22;
/** Above the buttons of a small phone. */
const MESSAGE_ROOM = 253;

const useStyles = makeStyles((theme, isDark) => {
  const ink = isDark ? '#FFFFFF' : '#111827';
  const fill = (backgroundColor: string): ViewStyle => ({ backgroundColor });
  const label = (color: string, bold = false): TextStyle => ({ color, fontWeight: bold ? '700' : '500' });
  return {
    card: {
      width: '100%',
      maxWidth: 380,
      borderRadius: 20,
      padding: 20,
      gap: 20,
      backgroundColor: isDark ? '#1C1C1E' : '#FFFFFF',
    },
    content: { flexShrink: 1, gap: 10, paddingTop: 4 },
    title: { color: ink, fontSize: 18, lineHeight: 25, fontWeight: '700', textAlign: 'center' },
    message: { color: isDark ? '#AEAEB2' : '#5B6475', fontSize: 15, lineHeight: LINE_HEIGHT, textAlign: 'center' },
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
    wrapping: { flexWrap: 'wrap' },
    button: {
      minHeight: 46,
      borderRadius: 14,
      paddingHorizontal: 12,
      paddingVertical: 10,
      alignItems: 'center',
      justifyContent: 'center',
    },
    shared: { flex: 1 },
    /** One below the other, rather than with words torn apart. */
    whole: { flexGrow: 1, minWidth: '45%', maxWidth: '100%' },
    buttonText: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
    primary: fill(ink),
    primaryText: label(isDark ? '#1C1C1E' : '#FFFFFF', true),
    secondary: fill(isDark ? '#2C2C2E' : '#F3F5F8'),
    secondaryText: label(ink),
    ghost: fill(isDark ? 'rgba(255,255,255,0.06)' : '#F7F8FA'),
    ghostText: label(isDark ? '#AEAEB2' : '#6B7280'),
    destructive: fill(theme.dangerFill),
    destructiveText: label('#FFFFFF', true),
  };
});
