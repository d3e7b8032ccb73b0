import { StyleSheet } from 'react-native';
import { palettes, type Theme } from './palette';
import { useTheme } from './theme';

/**
 * Styles that follow the theme. They stand at the end of a file; the component takes them with
 * `const styles = useStyles()`. Each theme's record is made once, on its first use.
 */
export function makeStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
  build: (theme: Theme, isDark: boolean) => Styles & StyleSheet.NamedStyles<any>,
): () => Styles {
  const made: { light?: Styles; dark?: Styles } = {};
  return function useStyles() {
    const { actualTheme } = useTheme();
    return (made[actualTheme] ??= StyleSheet.create(build(palettes[actualTheme], actualTheme === 'dark')));
  };
}
