import { useDeferredValue } from 'react';
import { useLanguage } from '@/ui/providers/language';

const LOOKS = {
  longMonth: { year: 'numeric', month: 'long' },
  day: { weekday: 'long', month: 'long', day: 'numeric' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

/** To make one takes longer than to draw the page. */
const formats = new Map<string, Intl.DateTimeFormat>();

function nameDate(date: Date, language: string, look: keyof typeof LOOKS): string {
  const key = `${language} ${look}`;
  const format = formats.get(key) ?? new Intl.DateTimeFormat(language, LOOKS[look]);
  formats.set(key, format);
  return format.format(date);
}

/** The names for screen readers. They can wait until the first classes are painted. */
export function useSpokenDates(): (date: Date, look: keyof typeof LOOKS) => string {
  const { currentLanguage } = useLanguage();
  const isPainted = useDeferredValue(true, false);
  return (date, look) => (isPainted ? nameDate(date, currentLanguage, look) : '');
}
