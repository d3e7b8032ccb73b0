import { useLocales } from 'expo-localization';
import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { getSystemLanguage } from '@/i18n/device-language';
import { DEFAULT_LANGUAGE, isLanguageCode, LANGUAGES, type LanguageCode, type LanguageMode } from '@/i18n/languages';
import { getNestedValue, setCurrentTable, translate } from '@/i18n/lookup';
import { loadTable } from '@/i18n/tables';
import type { TextKey, TextParams, Texts } from '@/i18n/texts';
import { isChinese } from '@/i18n/writing';
import { setWidgetLanguageCode } from '@/modules/timetable-widgets';
import { toastError } from '@/utils/dialogs';
import { renewIfOutdated } from '@/utils/shell/newest-version';
import { stored } from '@/utils/storage/stored';
import { applyPageLanguage } from './page-look';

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

/** The home-screen widgets name the languages in a way of their own. */
const widgetCodes: Record<LanguageCode, string> = {
  'zh-CN': 'zh-Hans',
  'zh-TW': 'zh-Hant',
  'en-US': 'en',
  'ja-JP': 'ja',
  'ko-KR': 'ko',
  'fr-FR': 'fr',
  'es-ES': 'es',
};

/** Offers the chosen language. Nothing is drawn until its texts are there; a change keeps the old ones till then. */
export function LanguageProvider({ children }: { children: ReactNode }) {
  const [choice, choose] = useState<{ mode: LanguageMode }>();
  const [spoken, speak] = useState<{ language: LanguageCode; table: Texts }>();
  const locales = useLocales();
  const wanted = choice?.mode === 'auto' ? getSystemLanguage(locales) : choice?.mode;

  useEffect(() => {
    const read = () =>
      stored.languageMode
        .get()
        .catch((error) => void console.warn('The language setting could not be read:', error))
        .then((mode) => choose({ mode: isLanguageCode(mode) ? mode : 'auto' }));
    void read();
    // Another window of the browser may choose another one.
    const follow = ({ key }: StorageEvent) => key === stored.languageMode.key && read();
    globalThis.addEventListener?.('storage', follow);
    return () => globalThis.removeEventListener?.('storage', follow);
  }, []);

  useEffect(() => {
    if (!wanted) return;
    let isCurrent = true;
    const show = (language: LanguageCode, table: Texts) => {
      if (!isCurrent) return;
      setCurrentTable(table);
      speak({ language, table });
      applyPageLanguage(language);
      void setWidgetLanguageCode(widgetCodes[language]);
    };
    loadTable(wanted)
      .then((table) => show(wanted, table))
      .catch(async (error) => {
        // In the browser the texts of a language are fetched, and there may be no connection.
        console.warn(`The texts of ${wanted} could not be fetched:`, error);
        if (await renewIfOutdated()) return;
        if (isCurrent) toastError(translate('common.networkError'));
        const english = await loadTable(DEFAULT_LANGUAGE);
        speak((shown) => shown ?? { language: DEFAULT_LANGUAGE, table: english });
      });
    return () => {
      isCurrent = false;
    };
    // The same one chosen again is another try.
  }, [wanted, choice]);

  if (!choice || !spoken) return null;

  async function setLanguageMode(mode: LanguageMode) {
    choose({ mode });
    try {
      await stored.languageMode.set(mode);
    } catch (error) {
      console.warn('The language setting could not be stored:', error);
    }
  }

  return (
    <LanguageContext
      value={{
        languageMode: choice.mode,
        currentLanguage: spoken.language,
        translations: spoken.table,
        languages: LANGUAGES,
        setLanguageMode,
        t: (key, params) => getNestedValue(spoken.table, key, params),
        isChinese: isChinese(spoken.language),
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
