import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { useColorScheme } from 'react-native';
import { stored } from '@/utils/storage/stored';
import { applyPageLook } from './page-look';
import { palettes, type Theme } from './palette';

export type ThemeMode = 'auto' | 'light' | 'dark';

interface ThemeSetting {
  themeMode: ThemeMode;
  setThemeMode: (mode: ThemeMode) => Promise<void>;
}

const ThemeContext = createContext<ThemeSetting>({ themeMode: 'auto', setThemeMode: async () => {} });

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

  const shade = useShade(themeMode);
  useEffect(() => {
    if (ready) applyPageLook(palettes[shade], shade === 'dark');
  }, [ready, shade]);

  async function setThemeMode(mode: ThemeMode) {
    show(mode);
    try {
      await stored.themeMode.set(mode);
    } catch (error) {
      console.warn('The theme setting could not be stored:', error);
    }
  }

  return ready && <ThemeContext value={{ themeMode, setThemeMode }}>{children}</ThemeContext>;
}

/** Until the device says otherwise, its look counts as light. */
function useShade(mode: ThemeMode): keyof typeof palettes {
  const device = useColorScheme() === 'dark' ? 'dark' : 'light';
  return mode === 'auto' ? device : mode;
}

/** The chosen look and its colours; outside the provider it follows the device. */
export function useTheme() {
  const { themeMode, setThemeMode } = use(ThemeContext);
  const actualTheme = useShade(themeMode);
  const theme: Theme = palettes[actualTheme];
  return { themeMode, actualTheme, isDark: actualTheme === 'dark', setThemeMode, theme } as const;
}
