import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { Theme } from '@/ui/providers/palette';
import { useTheme } from '@/ui/providers/theme';

export type IconName = ComponentProps<typeof Ionicons>['name'];

export interface IconProps {
  name: IconName;
  size?: number;
  /** What the icon is for, or a colour of its own. */
  color?: keyof Theme | (string & {});
  style?: StyleProp<TextStyle>;
  /** Only for a sign that stands alone; beside a text or on a button, which have names, screen readers pass it by. */
  label?: string;
}

/** Fetches the signs, so that they are there when the first of them is drawn. */
export const loadIcons = (): Promise<void> => Ionicons.loadFont();

export function Icon({ name, size = 20, color = 'text', style, label }: IconProps) {
  const { theme } = useTheme();
  return (
    <Ionicons
      name={name}
      size={size}
      color={color in theme ? theme[color as keyof Theme] : color}
      style={style}
      {...(label ? { 'aria-label': label } : { 'aria-hidden': true, importantForAccessibility: 'no' })}
    />
  );
}
