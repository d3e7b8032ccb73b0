import { enUS } from './en-US';
import type { LanguageCode } from './languages';
import type { Texts } from './texts';

/** Only English ships with the first screen; the others are fetched when they are spoken. */
const loaders: Record<LanguageCode, () => Promise<Texts>> = {
  'en-US': async () => enUS,
  'zh-CN': async () => (await import('./zh-CN')).zhCN,
  'zh-TW': async () => (await import('./zh-TW')).zhTW,
  'ja-JP': async () => (await import('./ja-JP')).jaJP,
  'ko-KR': async () => (await import('./ko-KR')).koKR,
  'fr-FR': async () => (await import('./fr-FR')).frFR,
  'es-ES': async () => (await import('./es-ES')).esES,
};

export const loadTable = (code: LanguageCode): Promise<Texts> => loaders[code]();
