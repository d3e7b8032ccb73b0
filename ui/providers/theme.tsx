import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { Appearance, useColorScheme } from 'react-native';
import { stored } from '@/utils/storage/stored';
import { palettes, type Theme } from './palette';

export type ThemeMode = 'auto' | 'light' | 'dark';

type Shade = 'light' | 'dark';

interface Look {
  themeMode: ThemeMode;
  actualTheme: Shade;
  isDark: boolean;
  theme: Theme;
  setThemeMode: (mode: ThemeMode) => Promise<void>;
}

const lookOf = (themeMode: ThemeMode, actualTheme: Shade, setThemeMode: Look['setThemeMode']): Look => ({
  themeMode,
  actualTheme,
  isDark: actualTheme === 'dark',
  theme: palettes[actualTheme],
  setThemeMode,
});

/** Until the device says otherwise, its look counts as light. */
const shadeOf = (device: string | null | undefined): Shade => (device === 'dark' ? 'dark' : 'light');

/** Outside the provider the look is the device's. */
const ThemeContext = createContext(lookOf('auto', shadeOf(Appearance.getColorScheme()), async () => {}));

const isThemeMode = (value: unknown): value is ThemeMode =>
  value === 'auto' || value === 'light' || value === 'dark';

/** Holds the chosen look; draws nothing until the stored choice is known. */
export function ThemeProvider({ children }: { children: ReactNode }) {
  const [themeMode, show] = useState<ThemeMode>('auto');
  const [ready, setReady] = useState(false);

  useEffect(() => {
    stored.themeMode
      .get()
      .then((mode) => {
        if (isThemeMode(mode)) show(mode);
      })
      .catch((error) => console.warn('The theme setting could not be read:', error))
      .finally(() => setReady(true));
  }, []);

  // What the phone itself draws in the app, like the menu over a chosen text. A browser draws it by the page.
  useEffect(() => Appearance.setColorScheme?.(themeMode === 'auto' ? 'unspecified' : themeMode), [themeMode]);

  const device = shadeOf(useColorScheme());
  const shade = themeMode === 'auto' ? device : themeMode;

  async function setThemeMode(mode: ThemeMode) {
    show(mode);
    try {
      await stored.themeMode.set(mode);
    } catch (error) {
      console.warn('The theme setting could not be stored:', error);
    }
  }

  return ready && <ThemeContext value={lookOf(themeMode, shade, setThemeMode)}>{children}</ThemeContext>;
}

/** Makes everything inside dark, on the ground of the night, whatever the student chose. */
export function NightTheme({ children }: { children: ReactNode }) {
  const { themeMode, setThemeMode } = useTheme();
  const look = { ...lookOf(themeMode, 'dark', setThemeMode), theme: palettes.night };
  return <ThemeContext value={look}>{children}</ThemeContext>;
}

/** The chosen look and its colours. */
export const useTheme = () => use(ThemeContext);
