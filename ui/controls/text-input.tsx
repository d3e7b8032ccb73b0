import { use, useEffect, useId, useImperativeHandle, useRef, useState, type Ref } from 'react';
import { Platform, TextInput as PlatformTextInput, type TextInputProps as PlatformTextInputProps } from 'react-native';
import { useFont } from '@/ui/providers/font';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { getFontFamilyStyle } from '@/utils/shell/fonts';
import { StillContext } from './still';

export interface TextInputProps extends PlatformTextInputProps {
  /** What is to be typed here, for the screen reader. */
  label: string;
  /** Gives it the app's usual field; without it the input is bare and stands in a frame of the screen's own. */
  framed?: boolean;
  /** A long text takes more lines, but none of its own: Return leaves the field. */
  wraps?: boolean;
  ref?: Ref<PlatformTextInput>;
}

export type TextInputHandle = PlatformTextInput;

/** Safari before 26.2 can't make a field as high as its text: there it keeps to one line, where it stood in two, one of them empty. */
const FITS_TEXT = Platform.OS !== 'web' || CSS.supports('field-sizing', 'content');

/** Milliseconds that a window takes to open. */
const OPENING = 300;

/** A text field in the app's font and colours. */
export function TextInput({
  label,
  framed = false,
  wraps: mayWrap = false,
  autoFocus = false,
  maxLength,
  style,
  onFocus,
  onBlur,
  ref,
  ...rest
}: TextInputProps) {
  const { fontFamily } = useFont();
  const { theme } = useTheme();
  const styles = useStyles();
  const isStill = use(StillContext);
  const wraps = mayWrap && FITS_TEXT;
  const [focused, setFocused] = useState(false);
  const id = useId();
  const field = useRef<TextInputHandle>(null);
  useImperativeHandle(ref, () => field.current!, []);
  // The field of a window that still opens would get the focus on a phone, but no keyboard.
  const waits = autoFocus && Platform.OS !== 'web';
  useEffect(() => {
    if (!waits) return;
    const timer = setTimeout(() => field.current?.focus(), OPENING);
    return () => clearTimeout(timer);
  }, [waits]);

  const { length } = rest.value ?? '';
  /** A text that comes longer, as from an import, keeps its room: a phone would cut it at once. Typing makes no more of it. */
  const [room, setRoom] = useState(0);
  /**
   * Android's screen reader says the text or the placeholder of a field in place of its name, and then what labels it: here
   * the field itself, which bears the name.
   */
  const isNamed = Platform.OS === 'android' && !!(rest.value || rest.placeholder) && rest.placeholder !== label;
  return (
    <PlatformTextInput
      ref={field}
      autoFocus={autoFocus && !waits}
      accessibilityLabel={label}
      {...(isNamed && { id, accessibilityLabelledBy: id })}
      placeholderTextColor={theme.textHint}
      selectionColor={theme.brand}
      maxLength={maxLength && Math.max(maxLength, focused ? room : length)}
      {...rest}
      {...(isStill && { editable: false })}
      {...(wraps && {
        multiline: true,
        submitBehavior: 'blurAndSubmit',
        // The same for the browser, which takes Return only where someone waits for it.
        blurOnSubmit: true,
        onSubmitEditing: rest.onSubmitEditing ?? (() => {}),
        onChangeText: (text) => rest.onChangeText?.(text.replace(/\s*\n\s*/g, ' ')),
      })}
      onFocus={(event) => {
        setFocused(true);
        setRoom(length);
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setFocused(false);
        onBlur?.(event);
      }}
      style={[
        styles.text,
        getFontFamilyStyle(fontFamily),
        !rest.multiline && !wraps && styles.singleLine,
        framed && styles.frame,
        framed && rest.multiline && styles.tallFrame,
        framed && focused && styles.focused,
        style,
      ]}
    />
  );
}

const useStyles = makeStyles((theme) => ({
  /** An iPhone zooms the page to a field with smaller letters. */
  text: { fontSize: 16, color: theme.text },
  singleLine: { minHeight: 28, lineHeight: 22, paddingVertical: 0, textAlignVertical: 'center' },
  frame: {
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: theme.fill,
    backgroundColor: theme.fill,
  },
  tallFrame: { minHeight: 112, paddingVertical: 12, lineHeight: 22, textAlignVertical: 'top' },
  focused: { borderColor: theme.brand },
}));
