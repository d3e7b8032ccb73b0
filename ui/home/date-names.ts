const LOOKS = {
  /** "Oct", "10月" */
  month: { month: 'short' },
  longMonth: { year: 'numeric', month: 'long' },
  day: { weekday: 'long', month: 'long', day: 'numeric' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/** To make one takes longer than to name a whole month of days with it. */
const formats = new Map<string, Intl.DateTimeFormat>();

export function nameDate(date: Date, language: string, look: keyof typeof LOOKS): string {
  const key = `${language} ${look}`;
  const format = formats.get(key) ?? new Intl.DateTimeFormat(language, LOOKS[look]);
  formats.set(key, format);
  return format.format(date);
}
