import { View, type TextProps, type ViewProps } from 'react-native';
import { Text } from '@/ui/controls/text';

/**
 * What a week is made of: a page holds more than a hundred boxes and texts. In the browser they do without what every
 * other view brings along (press handling, measuring, writing direction), which makes a week appear twice as fast.
 */
export function PlainView({ onActivate, ...rest }: ViewProps & { onActivate?: () => void }) {
  const pressable = onActivate && { accessible: true, accessibilityRole: 'button' as const, onClick: onActivate };
  return <View {...rest} {...pressable} />;
}

/** The size of these texts is a setting of the table, so the phone's own text size doesn't change them. */
export const PlainText = (props: TextProps) => <Text allowFontScaling={false} {...props} />;
