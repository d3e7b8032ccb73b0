import type { Context } from 'hono';
import { enUS } from '@/i18n/en-US';
import { esES } from '@/i18n/es-ES';
import { frFR } from '@/i18n/fr-FR';
import { jaJP } from '@/i18n/ja-JP';
import { koKR } from '@/i18n/ko-KR';
import { DEFAULT_LANGUAGE, isLanguageCode, LANGUAGES, type LanguageCode } from '@/i18n/languages';
import type { Texts } from '@/i18n/texts';
import { zhCN } from '@/i18n/zh-CN';
import { zhTW } from '@/i18n/zh-TW';

const TABLES: Record<LanguageCode, Texts> = {
  'en-US': enUS,
  'es-ES': esES,
  'fr-FR': frFR,
  'ja-JP': jaJP,
  'ko-KR': koKR,
  'zh-CN': zhCN,
  'zh-TW': zhTW,
};

/** The app's own words, for what a student takes along. */
export const textsIn = (language: string | undefined): Texts => TABLES[isLanguageCode(language) ? language : 'zh-CN'];

/** One text in all languages, in the order of `LANGUAGES`. */
export const say = (...texts: [string, string, string, string, string, string, string]) =>
  Object.fromEntries(LANGUAGES.map(({ code }, place) => [code, texts[place]])) as Record<LanguageCode, string>;

/** The language of a page: its `lang`, or else what the browser prefers; the nearest of ours. */
export function languageOf(c: Context): LanguageCode {
  const [tag] = (c.req.query('lang') || c.req.header('Accept-Language') || '').split(/[,;]/);
  const codes = LANGUAGES.map(({ code }) => code);
  return codes.find((code) => code === tag) ?? codes.find((code) => code.slice(0, 2) === tag.slice(0, 2)) ?? DEFAULT_LANGUAGE;
}
