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
    const styles = makeWhenUsed(build(theme, isDark) as Styles);
    made.set(theme, styles);
    return styles;
  };
}

/** To make a style takes the browser as long as to draw what wears it, and no visit shows all that a screen can look like. */
function makeWhenUsed<Styles extends object>(looks: Styles): Styles {
  const styles = {} as Styles;
  for (const name of Object.keys(looks) as (keyof Styles & string)[]) {
    Object.defineProperty(styles, name, {
      enumerable: true,
      configurable: true,
      get() {
        const [value] = Object.values(StyleSheet.create({ [name]: looks[name] as object }));
        Object.defineProperty(styles, name, { value, enumerable: true });
        return value;
      },
    });
  }
  return styles;
}
