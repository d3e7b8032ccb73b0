import { ActivityIndicator, View } from 'react-native';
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
    <View style={styles.place} role="progressbar" aria-live="polite" aria-label={text ?? t('common.loading')}>
      <ActivityIndicator size="large" color={color ?? theme.brand} />
      {text && <Text variant="secondary">{text}</Text>}
    </View>
  );
}

const useStyles = makeStyles(() => ({
  place: { flexGrow: 1, minHeight: 160, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
}));
