import { View } from 'react-native';
import type { Theme } from '@/ui/providers/palette';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Text } from './text';

export const BADGE_COLOURS = {
  brand: { text: 'brandText', ground: 'brandSoft' },
  danger: { text: 'danger', ground: 'dangerSoft' },
  warning: { text: 'warning', ground: 'warningSoft' },
  success: { text: 'success', ground: 'successSoft' },
  quiet: { text: 'textSecondary', ground: 'fill' },
} satisfies Record<string, { text: keyof Theme; ground: keyof Theme }>;

export type BadgeTone = keyof typeof BADGE_COLOURS;

/** A word for the state that something is in. */
export function Badge({ tone, text }: { tone: BadgeTone; text: string }) {
  const { theme } = useTheme();
  const styles = useStyles();
  const { text: colour, ground } = BADGE_COLOURS[tone];
  return (
    <View style={[styles.badge, { backgroundColor: theme[ground] }]}>
      <Text style={[styles.text, { color: theme[colour] }]}>{text}</Text>
    </View>
  );
}

const useStyles = makeStyles(() => ({
  badge: { paddingHorizontal: 8, paddingVertical: 1, borderRadius: 6 },
  text: { fontSize: 12, lineHeight: 18, fontWeight: '600' },
}));
