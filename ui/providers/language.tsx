import { createContext, use, useEffect, useRef, useState, type ReactNode } from 'react';
import { getSystemLanguage } from '@/i18n/device-language';
import { isLanguageCode, LANGUAGES, type LanguageCode, type LanguageMode } from '@/i18n/languages';
import { lookUp, setCurrentTable } from '@/i18n/lookup';
import { loadTable } from '@/i18n/tables';
import type { TextKey, TextParams, Texts } from '@/i18n/texts';
import { stored } from '@/utils/storage/stored';

interface LanguageContextValue {
  languageMode: LanguageMode;
  currentLanguage: LanguageCode;
  /** The whole table, for its lists of texts such as the names of the weekdays. */
  translations: Texts;
  languages: typeof LANGUAGES;
  setLanguageMode: (mode: LanguageMode) => Promise<void>;
  t: (key: TextKey, params?: TextParams) => string;
  isChinese: boolean;
}

const LanguageContext = createContext<LanguageContextValue | null>(null);

interface Spoken {
  mode: LanguageMode;
  language: LanguageCode;
  table: Texts;
}

async function speak(mode: LanguageMode): Promise<Spoken> {
  const language = mode === 'auto' ? getSystemLanguage() : mode;
  return { mode, language, table: await loadTable(language) };
}

/** Offers the chosen language. Nothing is drawn until its texts are there. */
export function LanguageProvider({ children }: { children: ReactNode }) {
  const [spoken, setSpoken] = useState<Spoken | null>(null);
  const wanted = useRef<LanguageMode>('auto');

  useEffect(() => {
    stored.languageMode
      .get()
      .catch((error) => void console.warn('The language setting could not be read:', error))
      .then((mode) => speak(mode === 'auto' || isLanguageCode(mode) ? mode : 'auto'))
      .then(setSpoken);
  }, []);

  if (!spoken) return null;
  setCurrentTable(spoken.table);

  async function setLanguageMode(mode: LanguageMode) {
    wanted.current = mode;
    try {
      const next = await speak(mode);
      if (wanted.current === mode) setSpoken(next);
      await stored.languageMode.set(mode);
    } catch (error) {
      console.warn('The language could not be changed:', error);
    }
  }

  return (
    <LanguageContext
      value={{
        languageMode: spoken.mode,
        currentLanguage: spoken.language,
        translations: spoken.table,
        languages: LANGUAGES,
        setLanguageMode,
        t: (key, params) => lookUp(spoken.table, key, params),
        isChinese: spoken.language.startsWith('zh'),
      }}
    >
      {children}
    </LanguageContext>
  );
}

export function useLanguage(): LanguageContextValue {
  const language = use(LanguageContext);
  if (!language) throw new Error('useLanguage must be used within a LanguageProvider');
  return language;
}
