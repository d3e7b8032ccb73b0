import Ionicons from '@expo/vector-icons/Ionicons';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Button, type IconName } from './button';
import { Text } from './text';

export interface EmptyProps {
  text: string;
  icon?: IconName;
  /** A second, quieter line. */
  hint?: string;
  /** The one thing to do about it. */
  action?: { title: string; onPress: () => void };
}

/** Says that there is nothing here, or why, and what can be done. */
export function Empty({ text, icon = 'file-tray-outline', hint, action }: EmptyProps) {
  const styles = useStyles();
  const { theme } = useTheme();
  return (
    <View style={styles.place}>
      <View style={styles.circle}>
        <Ionicons name={icon} size={32} color={theme.textHint} />
      </View>
      <Text variant="heading" style={styles.text}>
        {text}
      </Text>
      {hint && (
        <Text variant="secondary" style={styles.text}>
          {hint}
        </Text>
      )}
      {action && <Button variant="secondary" size="small" {...action} style={styles.action} />}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  place: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 32 },
  circle: {
    width: 72,
    height: 72,
    borderRadius: 36,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
    marginBottom: 8,
  },
  text: { textAlign: 'center', maxWidth: 300 },
  action: { marginTop: 12 },
}));
