import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { SignFont } from '@/ui/controls/sign-font';
import { signColors } from '@/ui/controls/sign-colors';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

type SignName = ComponentProps<typeof MaterialIcons>['name'];

const isSign = (name = ''): name is SignName => Object.hasOwn(MaterialIcons.glyphMap, name);

const HEX = /^#[0-9a-f]{6}$/i;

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
  const own = color && signColors(HEX.test(color) ? color : '#1677FF', isDark);
  return (
    <View style={[styles.block, own && { backgroundColor: own.tile }]}>
      <SignFont load={MaterialIcons.loadFont}>
        <MaterialIcons name={isSign(name) ? name : 'extension'} size={28} color={own ? own.sign : theme.textSecondary} aria-hidden />
      </SignFont>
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
