import { useRef } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Icon } from './icon';
import { Pressable } from './pressable';
import { TextInput, type TextInputHandle } from './text-input';

interface SearchFieldProps {
  /** What can be found here: the placeholder, and the name for the screen reader. */
  label: string;
  text: string;
  onChange: (text: string) => void;
  /** For a search that waits for the keyboard's own button; the keyboard stays. */
  onSubmit?: () => void;
  /** Besides emptying the field, for a search that goes on until something else is submitted. */
  onClear?: () => void;
  onFocusChange?: (focused: boolean) => void;
  /** In a sheet or a card, where the card's colour wouldn't show. */
  inset?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Where words are typed to find something; one press empties it. */
export function SearchField({ label, text, onChange, onSubmit, onClear, onFocusChange, inset = false, style }: SearchFieldProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const input = useRef<TextInputHandle>(null);

  function clear() {
    onChange('');
    onClear?.();
    // The pressed sign vanishes, and other words are to follow.
    input.current?.focus();
  }

  return (
    <View style={[styles.field, inset && styles.inset, style]}>
      <Icon name="search" size={18} color="textSecondary" />
      <TextInput
        ref={input}
        label={label}
        placeholder={label}
        value={text}
        onChangeText={onChange}
        autoCorrect={false}
        returnKeyType="search"
        onFocus={() => onFocusChange?.(true)}
        onBlur={() => onFocusChange?.(false)}
        {...(onSubmit && { submitBehavior: 'submit', onSubmitEditing: onSubmit })}
        style={styles.input}
      />
      {text !== '' && (
        <Pressable label={t('common.delete')} onPress={clear} style={styles.clear}>
          <Icon name="close-circle" size={18} color="textHint" />
        </Pressable>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingLeft: 14,
    borderRadius: 12,
    backgroundColor: theme.card,
  },
  inset: { backgroundColor: theme.fill },
  input: { flex: 1, minWidth: 0, minHeight: 44, fontSize: 16, paddingRight: 8 },
  clear: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
}));
