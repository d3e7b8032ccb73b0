import { ActivityIndicator, Keyboard } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Pressable } from './pressable';
import { Text } from './text';

export interface SaveActionProps {
  title: string;
  /** It is being saved; a second tap does nothing. */
  saving: boolean;
  onPress: () => void;
}

/** The head's right side: saves the form below it. */
export function SaveAction({ title, saving, onPress }: SaveActionProps) {
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      label={title}
      disabled={saving}
      aria-busy={saving}
      onPress={() => {
        // What is typed from now on wouldn't be saved.
        Keyboard.dismiss();
        onPress();
      }}
      style={styles.action}
    >
      {saving ? (
        <ActivityIndicator size="small" color={theme.brand} />
      ) : (
        <Text maxFontSizeMultiplier={1.5} style={styles.save}>
          {title}
        </Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  action: { minWidth: 44, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  save: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: theme.brandText },
}));
