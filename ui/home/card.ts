import type { ViewStyle } from 'react-native';
import type { Theme } from '@/ui/providers/palette';

/** Home's cards: those of the Schedule tab, on the same sky. */
export const getCardStyle = (theme: Theme, isDark: boolean): ViewStyle => ({
  borderRadius: 16,
  backgroundColor: theme.card,
  boxShadow: isDark ? undefined : '0 1px 2px rgba(15, 23, 42, 0.05)',
});

/** While Home is edited, each module stands in a frame: so many points around it. */
export const EDIT_PADDING = 16;
export const EDIT_BORDER = 1;

/** From the top of the page to its end. */
export const SKY = ['#dff2ff', '#eef5ff', '#f8fbff', '#f3f7ff'] as const;
