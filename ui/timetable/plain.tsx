import { ScrollView, View, type TextProps, type ViewProps, type ViewStyle } from 'react-native';
import { Text } from '@/ui/controls/text';

/** In the browser, plain texts take their font from the view around them. */
export const usePlainFont = (): ViewStyle => ({});

/**
 * What a week is made of: a page holds more than a hundred boxes and texts. In the browser they do without what every
 * other view brings along (press handling, measuring, writing direction), so that a week appears much faster.
 *
 * `onActivate` is for keyboards and screen readers; touches belong to the grid around the box.
 */
export function PlainView({ onActivate, ...rest }: ViewProps & { onActivate?: () => void }) {
  const pressable = onActivate && {
    accessible: true,
    focusable: true,
    accessibilityRole: 'button' as const,
    onClick: onActivate,
  };
  return <View {...rest} {...pressable} />;
}

/** The size of these texts is a setting of the table, so the phone's own text size doesn't change them. */
export const PlainText = (props: TextProps) => (
  <Text allowFontScaling={false} android_hyphenationFrequency="normal" {...props} />
);

/** Scrolls by itself inside a button, whose name says what stands there. */
export const PlainScroll = (props: ViewProps) => (
  <ScrollView nestedScrollEnabled persistentScrollbar importantForAccessibility="no-hide-descendants" {...props} />
);
