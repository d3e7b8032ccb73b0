import { createContext, use, type ReactNode } from 'react';
import type { TextKey } from '@/i18n/texts';

export type FontMode = 'system' | 'pingfang' | 'harmony' | 'xiaolai';

export interface FontOption {
  mode: FontMode;
  labelKey: TextKey;
  fontFamily?: string;
  requiresDownload: boolean;
  /** True when choosing it needs no download. */
  isReady: boolean;
}

interface FontContextValue {
  fontMode: FontMode;
  /** None while the system's own font is in use. */
  fontFamily?: string;
  fontOptions: FontOption[];
  isPreparingCustomFonts: boolean;
  /** False when the font could not be fetched or stored. */
  setFontMode: (mode: FontMode) => Promise<boolean>;
  clearCustomFonts: () => Promise<boolean>;
}

const FontContext = createContext<FontContextValue | null>(null);

export function FontProvider({ children }: { children: ReactNode }) {
  return (
    <FontContext
      value={{
        fontMode: 'system',
        fontOptions: [],
        isPreparingCustomFonts: false,
        setFontMode: async () => false,
        clearCustomFonts: async () => false,
      }}
    >
      {children}
    </FontContext>
  );
}

export function useFont(): FontContextValue {
  const font = use(FontContext);
  if (!font) throw new Error('useFont must be used within a FontProvider');
  return font;
}
