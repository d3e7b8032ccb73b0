import type { ViewStyle } from 'react-native';
import type { Theme } from '@/ui/providers/palette';

/** Home's cards: those of the Schedule tab, on the same sky. */
export const getCardStyle = (theme: Theme, isDark: boolean): ViewStyle => ({
  borderRadius: 16,
  backgroundColor: theme.card,
  boxShadow: isDark ? undefined : '0 1px 2px rgba(15, 23, 42, 0.05)',
});
