import { ActivityIndicator } from 'react-native';
import Animated from 'react-native-reanimated';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Text } from './text';

/** Fills its place while something is being fetched. */
export function Loading({ text, color }: { text?: string; color?: string }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <Animated.View accessible style={[styles.place, appear]} role="progressbar" aria-live="polite" aria-label={text ?? t('common.loading')}>
      <ActivityIndicator aria-hidden size="large" color={color ?? theme.brand} />
      {text && <Text variant="secondary">{text}</Text>}
    </Animated.View>
  );
}

/** What comes at once needs no spinner: it would only flicker. */
const appear = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDelay: '250ms',
  animationDuration: '150ms',
  animationFillMode: 'both',
} as const;

const useStyles = makeStyles(() => ({
  place: { flexGrow: 1, minHeight: 160, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
}));
