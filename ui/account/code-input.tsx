import type { Ref } from 'react';
import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { TextInput, type TextInputHandle } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

export const CODE_LENGTH = 6;
const PLACES = Array.from({ length: CODE_LENGTH }, (_, place) => place);

interface CodeInputProps {
  code: string;
  /** Gets digits only. */
  onChange: (code: string) => void;
  ref?: Ref<TextInputHandle>;
}

/** Six boxes that show what is typed into one invisible field above them. */
export function CodeInput({ code, onChange, ref }: CodeInputProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  /** Where the next key counts: in a full row that is the last digit, which can be taken back. */
  const current = Math.min(code.length, CODE_LENGTH - 1);
  return (
    <View style={styles.row}>
      {PLACES.map((place) => (
        <View key={place} style={[styles.box, place === current && styles.next]} aria-hidden>
          <Text style={styles.digit} maxFontSizeMultiplier={1.2}>
            {code[place] ?? ''}
          </Text>
        </View>
      ))}
      <TextInput
        ref={ref}
        label={t('login.verificationCode')}
        value={code}
        onChangeText={(typed) => onChange(typed.replace(/\D/g, '').slice(0, CODE_LENGTH))}
        maxLength={CODE_LENGTH}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        autoFocus
        caretHidden
        style={styles.field}
      />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { flexDirection: 'row', gap: 6 },
  box: {
    flex: 1,
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    borderWidth: 1.5,
    borderColor: 'transparent',
    backgroundColor: theme.fill,
  },
  next: { borderColor: theme.brand },
  digit: { fontSize: 24, lineHeight: 30, fontWeight: '600' },
  field: {
    position: 'absolute',
    inset: 0,
    color: 'transparent',
    backgroundColor: 'transparent',
    // The browser would draw its own frame and caret.
    outlineWidth: 0,
    caretColor: 'transparent',
  },
}));
