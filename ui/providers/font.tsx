import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import type { TextKey } from '@/i18n/texts';
import {
  clearRuntimeCustomFonts,
  getLoadedRuntimeCustomFonts,
  hasRuntimeFont,
  loadRuntimeCustomFonts,
  type RuntimeFontFamily,
} from '@/utils/shell/fonts';
import { createRuns } from '@/utils/shell/runs';
import { stored } from '@/utils/storage/stored';

const OPTIONS = [
  { mode: 'system', labelKey: 'settings.fontSystem', requiresDownload: false },
  { mode: 'pingfang', labelKey: 'settings.fontPingFang', requiresDownload: false },
  { mode: 'harmony', labelKey: 'settings.fontHarmony', fontFamily: 'HarmonyOSRegular', requiresDownload: true },
  { mode: 'xiaolai', labelKey: 'settings.fontXiaolai', fontFamily: 'Xiaolai', requiresDownload: true },
] as const satisfies readonly {
  mode: string;
  labelKey: TextKey;
  fontFamily?: RuntimeFontFamily;
  requiresDownload: boolean;
}[];

export type FontMode = (typeof OPTIONS)[number]['mode'];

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
  /** Deletes the downloaded fonts; who used one is back at the system's. */
  clearCustomFonts: () => Promise<boolean>;
}

const FontContext = createContext<FontContextValue | null>(null);

/** The first screen waits so long for a font that must be fetched; then it begins with the system's. */
const LONGEST_WAIT = 5_000;

const familyOf = (mode: FontMode): RuntimeFontFamily | undefined => {
  const option = OPTIONS.find((candidate) => candidate.mode === mode);
  return option && 'fontFamily' in option ? option.fontFamily : undefined;
};

const isOffered = ({ mode }: { mode: FontMode }) => {
  const family = familyOf(mode);
  return !family || hasRuntimeFont(family);
};

const isFontMode = (value: unknown): value is FontMode => OPTIONS.some(({ mode }) => mode === value);

/** Holds the chosen font; draws nothing until it is known and, as a rule, ready. */
export function FontProvider({ children }: { children: ReactNode }) {
  const [fontMode, show] = useState<FontMode>('system');
  const [ready, setReady] = useState(false);
  const [isPreparingCustomFonts, setPreparing] = useState(false);
  const [loaded, setLoaded] = useState(getLoadedRuntimeCustomFonts);
  const [choices] = useState(createRuns);

  async function prepare(family: RuntimeFontFamily): Promise<boolean> {
    setPreparing(true);
    const [ready] = await loadRuntimeCustomFonts([family]);
    setLoaded(getLoadedRuntimeCustomFonts());
    setPreparing(false);
    return ready === family;
  }

  useEffect(() => {
    const latest = setTimeout(setReady, LONGEST_WAIT, true);
    stored.fontMode
      .get()
      .then(async (mode) => {
        if (!isFontMode(mode)) return;
        show(mode);
        const family = familyOf(mode);
        if (family) await prepare(family);
      })
      .catch((error) => console.warn('The font setting could not be read:', error))
      .finally(() => setReady(true));
    return () => clearTimeout(latest);
  }, []);

  if (!ready) return null;

  async function setFontMode(mode: FontMode): Promise<boolean> {
    const run = choices.start();
    const family = familyOf(mode);
    if (family && !(await prepare(family))) return false;
    // Another font was chosen while this one was fetched.
    if (!run.isCurrent()) return true;
    show(mode);
    return store(mode);
  }

  async function clearCustomFonts(): Promise<boolean> {
    try {
      await clearRuntimeCustomFonts();
    } catch (error) {
      console.warn('The downloaded fonts could not be deleted:', error);
      return false;
    }
    setLoaded([]);
    if (!familyOf(fontMode)) return true;
    show('system');
    return store('system');
  }

  const isUsable = (family?: RuntimeFontFamily) => !family || loaded.includes(family);
  const family = familyOf(fontMode);
  return (
    <FontContext
      value={{
        fontMode,
        fontFamily: isUsable(family) ? family : undefined,
        fontOptions: OPTIONS.filter(isOffered).map((option) => ({ ...option, isReady: isUsable(familyOf(option.mode)) })),
        isPreparingCustomFonts,
        setFontMode,
        clearCustomFonts,
      }}
    >
      {children}
    </FontContext>
  );
}

async function store(mode: FontMode): Promise<boolean> {
  try {
    await stored.fontMode.set(mode);
    return true;
  } catch (error) {
    console.warn('The font setting could not be stored:', error);
    return false;
  }
}

export function useFont(): FontContextValue {
  const font = use(FontContext);
  if (!font) throw new Error('useFont must be used within a FontProvider');
  return font;
}
