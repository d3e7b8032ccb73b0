import type { LanguageCode } from './languages';

/** How a language writes: its signs, its dates and its numbers. */
const among =
  (...languages: string[]) =>
  (language: LanguageCode): boolean =>
    languages.includes(language.slice(0, 2));

export const isChinese = among('zh');
/** A sign stands after each number of a date: 2026年9月1日. */
export const writesDateSigns = among('zh', 'ja', 'ko');
/** "1-2节" and "多云" are short, "Sections 1-2" and "Cloudy" aren't. */
export const hasShortWords = writesDateSigns;
/** 9/10 is the ninth of October. */
export const writesDayFirst = among('fr', 'es');
/** （ and 、 bring their own blank. */
export const hasWideSigns = among('zh', 'ja');

/** Behind a text: "Credits (optional)", "学分（选填）". */
export const inBrackets = (text: string, language: LanguageCode): string =>
  hasWideSigns(language) ? `（${text}）` : ` (${text.replaceAll(' ', '\u00a0')})`;

export const joinList = (parts: readonly string[], language: LanguageCode): string =>
  parts.join(hasWideSigns(language) ? '、' : ', ');

const day = { year: 'numeric', month: 'numeric', day: 'numeric' } as const;
const time = { hour: '2-digit', minute: '2-digit' } as const;

const LOOKS = {
  /** 10/9/2026, 09/10/2026, 2026/10/9 */
  day,
  /** With the hour and minute. */
  moment: { ...day, ...time },
  /** The same without the year. */
  shortMoment: { month: 'numeric', day: 'numeric', ...time },
  /** "Oct 9" */
  shortDay: { month: 'short', day: 'numeric' },
  /** "October 9, 2026" */
  longDay: { year: 'numeric', month: 'long', day: 'numeric' },
  /** "Friday, October 9" */
  weekday: { weekday: 'long', month: 'long', day: 'numeric' },
  /** "October 2026" */
  month: { year: 'numeric', month: 'long' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/** To make one takes longer than to draw a page. */
const dateFormats = new Map<string, Intl.DateTimeFormat>();
const numberFormats = new Map<string, Intl.NumberFormat>();

function kept<Format>(formats: Map<string, Format>, key: string, make: () => Format): Format {
  const format = formats.get(key) ?? make();
  formats.set(key, format);
  return format;
}

/**
 * In the phone's own time. A kept format would stay in the time zone in which it was made, and after a flight to the east
 * name the day before: so it writes what the phone's clock says as if that were UTC.
 */
export const formatDate = (date: Date, language: LanguageCode, look: keyof typeof LOOKS): string =>
  kept(
    dateFormats,
    `${language} ${look}`,
    () => new Intl.DateTimeFormat(language, { ...LOOKS[look], timeZone: 'UTC' }),
  ).format(date.getTime() - date.getTimezoneOffset() * 60_000);

/** With so many decimals; without a figure for them with up to two, as many as there are. */
export const formatNumber = (value: number, language: LanguageCode, decimals?: number): string =>
  kept(numberFormats, `${language} ${decimals}`, () => {
    const digits = { minimumFractionDigits: decimals ?? 0, maximumFractionDigits: decimals ?? 2 };
    return new Intl.NumberFormat(language, { ...digits, useGrouping: false });
  }).format(value);
