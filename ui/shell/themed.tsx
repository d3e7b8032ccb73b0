import { StyleSheet, useColorScheme, View, type ViewProps } from 'react-native';
import { Text, type TextProps } from '@/ui/controls/text';
import { Colors } from '@/ui/providers/palette';

interface OwnColours {
  lightColor?: string;
  darkColor?: string;
}

/** A colour for the device's appearance. A phone takes on the look that the student chose for the app, a browser keeps its own. */
export function useThemeColor(own: { light?: string; dark?: string }, name: keyof typeof Colors.light): string {
  const scheme = useColorScheme() === 'dark' ? 'dark' : 'light';
  return own[scheme] || Colors[scheme][name];
}

export function ThemedView({ style, lightColor, darkColor, ...rest }: ViewProps & OwnColours) {
  const backgroundColor = useThemeColor({ light: lightColor, dark: darkColor }, 'background');
  return <View style={[{ backgroundColor }, style]} {...rest} />;
}

export function ThemedText({
  style,
  lightColor,
  darkColor,
  type = 'default',
  ...rest
}: TextProps & OwnColours & { type?: keyof typeof types }) {
  const color = useThemeColor({ light: lightColor, dark: darkColor }, 'text');
  return <Text style={[{ color }, types[type], style]} {...rest} />;
}

const types = StyleSheet.create({
  default: { fontSize: 16, lineHeight: 24 },
  defaultSemiBold: { fontSize: 16, lineHeight: 24, fontWeight: '600' },
  title: { fontSize: 32, lineHeight: 32, fontWeight: 'bold' },
  subtitle: { fontSize: 20, fontWeight: 'bold' },
  link: { fontSize: 16, lineHeight: 30, color: '#0a7ea4' },
});
