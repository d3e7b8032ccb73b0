import { writesDateSigns, type LanguageCode } from '@/i18n/languages';
import { getNestedValue } from '@/i18n/lookup';
import type { Texts } from '@/i18n/texts';
import { getTableStart, getWeekDaysFromStartDate, getWeekStartDate, type TableCalendar } from './weeks';

/** "第3周 (9月15日-21日)", "Week 3 (Sep 15 - 21)": every week of a table with its first and last day. */
export function getWeekLabels(
  calendar: TableCalendar,
  maxWeek: number,
  texts: Texts,
  language: LanguageCode,
  today = new Date(),
): { value: number; label: string }[] {
  const start = getTableStart(calendar, today);
  return Array.from({ length: maxWeek }, (_, index) => {
    const week = index + 1;
    const days = getWeekDaysFromStartDate(getWeekStartDate(week, start));
    const range = formatRange(days[0].fullDate, days[6].fullDate, texts, language);
    return { value: week, label: `${getNestedValue(texts, 'schedule.week', { week })} (${range})` };
  });
}

/** The month stands once when both days lie in it. */
function formatRange(first: Date, last: Date, { time }: Texts, language: LanguageCode): string {
  const isOneMonth = first.getMonth() === last.getMonth();
  if (writesDateSigns(language)) {
    const monthOf = (date: Date) => `${date.getMonth() + 1}${time.month}`;
    const dayOf = (date: Date) => `${date.getDate()}${time.day}`;
    return `${monthOf(first)}${dayOf(first)}-${isOneMonth ? '' : monthOf(last)}${dayOf(last)}`;
  }
  const format = (date: Date) => date.toLocaleDateString(language, { month: 'short', day: 'numeric' });
  return language.startsWith('en') && isOneMonth
    ? `${format(first)} - ${last.getDate()}`
    : `${format(first)} - ${format(last)}`;
}
