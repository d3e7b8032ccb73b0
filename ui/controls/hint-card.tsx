import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { Button, type ButtonProps } from './button';
import { Icon, type IconName } from './icon';
import { isMascotMood, Mascot, type MascotMood } from './mascot';
import { BALANCED, Text } from './text';

export interface HintCardProps {
  /** The mascot in its mood, or an icon for what isn't about the student's own things. None where the keyboard leaves no room. */
  picture?: MascotMood | IconName;
  /** One sentence: what is the matter. */
  text: string;
  /** A second, quieter line. */
  hint?: string;
  /** The one thing to do about it. */
  action?: Pick<ButtonProps, 'title' | 'icon' | 'onPress' | 'variant'>;
}

/** In place of what isn't there: nothing yet, nothing found, not signed in, not reached. */
export function HintCard({ picture, text, hint, action }: HintCardProps) {
  const styles = useStyles();
  return (
    <View style={styles.place}>
      {picture &&
        (isMascotMood(picture) ? (
          <Mascot mood={picture} />
        ) : (
          <View style={styles.circle}>
            <Icon name={picture} size={32} color="brand" />
          </View>
        ))}
      {/* Said as soon as it appears. */}
      <View accessible role="alert" aria-live="polite" style={styles.texts}>
        <Text {...BALANCED} variant="heading" style={styles.text}>
          {text}
        </Text>
        {hint && (
          <Text {...BALANCED} variant="secondary" style={styles.text}>
            {hint}
          </Text>
        )}
      </View>
      {action && <Button {...action} />}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  place: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  circle: {
    width: 72,
    height: 72,
    borderRadius: 36,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.card,
  },
  texts: { gap: 8, alignItems: 'center' },
  text: { textAlign: 'center', maxWidth: 320 },
}));
