import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import type { Theme } from '@/ui/providers/palette';
import { useTheme } from '@/ui/providers/theme';
import { loadIconFont } from './icon-font';
import { loadOnce, SignFont } from './sign-font';
import { Words } from './words';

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

let areThere = false;

/** Fetches the signs, so that they are there when the first of them is drawn. */
export const loadIcons = () => loadOnce(fetchIcons);

async function fetchIcons() {
  await loadIconFont();
  areThere = true;
}

export function Icon(props: IconProps) {
  const { name, size = 20, color = 'text', style, label } = props;
  const { theme } = useTheme();
  const colour = color in theme ? theme[color as keyof Theme] : color;
  const spoken = label
    ? { 'aria-label': label }
    : ({ 'aria-hidden': true, importantForAccessibility: 'no' } as const);
  if (!areThere) {
    return (
      <SignFont load={fetchIcons} place={<View {...spoken} style={[{ width: size, height: size }, style as ViewStyle]} />}>
        <Icon {...props} />
      </SignFont>
    );
  }
  return (
    <Words selectable={false} allowFontScaling={false} {...spoken} style={[getLook(size, colour), style, styles.sign]}>
      {SIGNS[name]}
    </Words>
  );
}

const looks = new Map<string, TextStyle>();

/** The same few signs stand in every row of a list; whatever has its style already is drawn faster. */
function getLook(fontSize: number, color: string): TextStyle {
  const key = `${fontSize} ${color}`;
  const look = looks.get(key) ?? StyleSheet.create({ look: { fontSize, color } }).look;
  looks.set(key, look);
  return look;
}

/** Each sign is a letter of a font. */
const SIGNS = Object.fromEntries(
  Object.entries(Ionicons.glyphMap).map(([name, code]) => [name, String.fromCodePoint(Number(code))]),
);

const styles = StyleSheet.create({
  sign: { fontFamily: Ionicons.getFontFamily(), fontWeight: 'normal', fontStyle: 'normal' },
});
