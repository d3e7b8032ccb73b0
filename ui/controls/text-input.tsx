import type { Ref } from 'react';
import { StyleSheet, TextInput as PlatformTextInput, type TextInputProps as PlatformTextInputProps } from 'react-native';
import { useFont } from '@/ui/providers/font';
import { useTheme } from '@/ui/providers/theme';
import { getFontFamilyStyle } from '@/utils/shell/fonts';

export interface TextInputProps extends PlatformTextInputProps {
  /** What is to be typed here, for the screen reader. */
  label: string;
  ref?: Ref<PlatformTextInput>;
}

export type TextInputHandle = PlatformTextInput;

/** A bare input in the app's font and colours; the screen gives it its frame. */
export function TextInput({ label, style, ...rest }: TextInputProps) {
  const { fontFamily } = useFont();
  const { theme } = useTheme();
  return (
    <PlatformTextInput
      accessibilityLabel={label}
      placeholderTextColor={theme.textHint}
      selectionColor={theme.brand}
      {...rest}
      style={[
        { color: theme.text },
        getFontFamilyStyle(fontFamily),
        !rest.multiline && styles.singleLine,
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  singleLine: { minHeight: 28, lineHeight: 22, paddingVertical: 0, textAlignVertical: 'center' },
});
