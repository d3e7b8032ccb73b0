/** Server records carry some texts per language: `title` stands beside `title_i18n: { "zh-CN": …, "en-US": … }`. */
type RemoteValue = unknown;

/** A text, or one for each language. */
export type RemoteText = string | Record<string, string>;

/** The keys under which a language's text may stand, the best first. */
export function languageCandidates(language?: string): string[] {
  const code = (language ?? '').replace('_', '-');
  const [base] = code.split('-');
  const keys = [
    code,
    base,
    code === 'zh-TW' && 'zh-Hant',
    code === 'zh-CN' && 'zh-Hans',
    base === 'zh' && 'zh-CN',
    'en-US',
    'zh-CN',
  ];
  return [...new Set(keys.filter((key): key is string => Boolean(key)))];
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** The values in the order in which they should be tried: this language's, then whatever there is. */
function inOrder(value: Record<string, unknown>, language?: string): unknown[] {
  const candidates = languageCandidates(language).filter((key) => Object.hasOwn(value, key));
  return [...candidates.map((key) => value[key]), ...Object.values(value)];
}

const isText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';
const isFilledList = (value: unknown): value is unknown[] => Array.isArray(value) && value.length > 0;

export function resolveRemoteText(value: RemoteValue, language?: string, fallback = ''): string {
  if (typeof value === 'string') return value;
  return (isRecord(value) && inOrder(value, language).find(isText)) || fallback;
}

export function resolveRemoteArray<Item = string>(
  value: RemoteValue,
  language?: string,
  fallback: Item[] = [],
): Item[] {
  return ((isRecord(value) && inOrder(value, language).find(isFilledList)) || fallback) as Item[];
}

/** A name in all its languages, so that a search finds it in any of them. */
export function collectRemoteTextForSearch(value: RemoteValue, extra = ''): string {
  const texts = isRecord(value) ? Object.values(value).filter((text) => typeof text === 'string') : [];
  return [extra, ...texts].filter(Boolean).join(' ');
}
