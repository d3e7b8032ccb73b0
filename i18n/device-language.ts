import { getLocales, type Locale } from 'expo-localization';
import { DEFAULT_LANGUAGE, isLanguageCode, type LanguageCode } from './languages';

const languageOf: Record<string, LanguageCode> = {
  en: 'en-US',
  ja: 'ja-JP',
  ko: 'ko-KR',
  fr: 'fr-FR',
  es: 'es-ES',
};

/** The nearest of our languages to the one that the device prefers, whose tag reads "zh_TW" or "en-GB". */
export function getSystemLanguage([preferred]: Pick<Locale, 'languageTag'>[] = getLocales()): LanguageCode {
  const tag = (preferred?.languageTag ?? '').replace('_', '-');
  if (isLanguageCode(tag)) return tag;
  const [base] = tag.split('-');
  if (base === 'zh') return tag === 'zh-HK' || tag.startsWith('zh-Hant') ? 'zh-TW' : 'zh-CN';
  return Object.hasOwn(languageOf, base) ? languageOf[base] : DEFAULT_LANGUAGE;
}
