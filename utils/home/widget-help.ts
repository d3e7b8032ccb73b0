/** What the help page calls the languages that it speaks; anybody else reads it in English. */
const HELP_LANGUAGES = ['zh-CN', 'zh-TW', 'ja', 'ko', 'fr', 'es'];

/** The page on how to place a widget by hand, at an address that may have a query of its own. */
export function getWidgetHelpUrl(address: string, language: string): string {
  const lang = HELP_LANGUAGES.find((code) => language.startsWith(code)) ?? 'en';
  return `${address}${address.includes('?') ? '&' : '?'}system=android&lang=${encodeURIComponent(lang)}`;
}
