import { ActivityIndicator, type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { Reply } from './use-post';

interface ReplyBarProps {
  reply: Reply;
  /** Stands in the empty field, and is its name. */
  label: string;
  /** The round button's colour, and that of the sign on it. */
  color: string;
  onColor: string;
  /** The button's edge. */
  size: number;
  style?: StyleProp<ViewStyle>;
  fieldStyle?: StyleProp<ViewStyle>;
}

/** Where a post is answered: a field and a round button. */
export function ReplyBar({ reply, label, color, onColor, size, style, fieldStyle }: ReplyBarProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { text, setText, send, sending } = reply;
  const isEmpty = !text.trim();
  const round = { width: size, height: size, borderRadius: size / 2, backgroundColor: color };
  return (
    <View style={[styles.bar, style]}>
      <View style={[styles.field, fieldStyle]}>
        <TextInput
          label={label}
          placeholder={label}
          value={text}
          onChangeText={setText}
          editable={!sending}
          onSubmitEditing={send}
          submitBehavior="submit"
          returnKeyType="send"
          style={styles.input}
        />
      </View>
      <Pressable
        label={t('common.submit')}
        aria-busy={sending}
        disabled={isEmpty || sending}
        onPress={send}
        style={[styles.button, round, isEmpty && styles.idle]}
      >
        {sending ? (
          <ActivityIndicator size="small" color={onColor} />
        ) : (
          <Icon name="send" size={Math.round(size * 0.42)} color={onColor} />
        )}
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles(() => ({
  bar: { flexDirection: 'row', alignItems: 'center' },
  field: { flex: 1 },
  input: { fontSize: 16, minHeight: 44 },
  button: { alignItems: 'center', justifyContent: 'center' },
  idle: { opacity: 0.52 },
}));
