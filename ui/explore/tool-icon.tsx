import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

type SignName = ComponentProps<typeof MaterialIcons>['name'];

const isSign = (name = ''): name is SignName => Object.hasOwn(MaterialIcons.glyphMap, name);

const HEX = /^#[0-9a-f]{6}$/i;

/** The server chooses dark colours; on dark ground they take in some white. */
const lightened = (color: string) =>
  `#${[1, 3, 5]
    .map((at) => Math.round(parseInt(color.slice(at, at + 2), 16) * 0.62 + 255 * 0.38))
    .map((part) => part.toString(16).padStart(2, '0'))
    .join('')}`;

interface ToolIconProps {
  /** A name of the Material Icons, or anything else for a sign that fits every tool. */
  name?: string;
  /** Without one it is grey, as what isn't there. */
  color?: string;
}

/** A tool's sign on a block in a wash of its colour. */
export function ToolIcon({ name, color }: ToolIconProps) {
  const { isDark, theme } = useTheme();
  const styles = useStyles();
  const own = color && (HEX.test(color) ? color : '#1677FF');
  const shown = own ? (isDark ? lightened(own) : own) : theme.textSecondary;
  return (
    <View style={[styles.block, own && { backgroundColor: own + (isDark ? '38' : '1f') }]}>
      <MaterialIcons name={isSign(name) ? name : 'extension'} size={28} color={shown} aria-hidden />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  block: {
    width: 48,
    height: 48,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
}));
