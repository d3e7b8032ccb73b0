import { StyleSheet } from 'react-native';
import type { Theme } from './palette';
import { useTheme } from './theme';

/**
 * Styles that follow the theme. They stand at the end of a file; the component takes them with
 * `const styles = useStyles()`. Each theme's record is made once, on its first use.
 */
export function makeStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
  build: (theme: Theme, isDark: boolean) => Styles & StyleSheet.NamedStyles<any>,
): () => Styles {
  const made = new Map<Theme, Styles>();
  return function useStyles() {
    const { theme, isDark } = useTheme();
    const known = made.get(theme);
    if (known) return known;
    const styles = StyleSheet.create(build(theme, isDark));
    made.set(theme, styles);
    return styles;
  };
}
