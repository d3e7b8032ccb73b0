import { enUS } from '@/i18n/en-US';
import { esES } from '@/i18n/es-ES';
import { frFR } from '@/i18n/fr-FR';
import { jaJP } from '@/i18n/ja-JP';
import { koKR } from '@/i18n/ko-KR';
import { isLanguageCode, type LanguageCode } from '@/i18n/languages';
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
