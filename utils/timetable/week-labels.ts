import type { LanguageCode } from '@/i18n/languages';
import { getNestedValue } from '@/i18n/lookup';
import type { Texts } from '@/i18n/texts';
import { formatDate, hasWideSigns, writesDateSigns } from '@/i18n/writing';
import { daysBetween, getTableStart, getWeekDaysFromStartDate, getWeekStartDate, type TableCalendar } from './weeks';

/**
 * "第3周 (9月15日-21日)", "Week 3 (Sep 15 - 21)": every week of a table with its first and last day. Where a partner counts
 * the weeks in another way, both say theirs: "Mine Week 3 / Theirs Week 2 (Sep 15 - 21)".
 */
export function getWeekLabels(
  calendar: TableCalendar,
  maxWeek: number,
  texts: Texts,
  language: LanguageCode,
  partner?: TableCalendar,
  today = new Date(),
): { value: number; label: string }[] {
  const start = getTableStart(calendar, today);
  const partnerStart =
    partner?.startDate && partner.startDate !== calendar.startDate ? getTableStart(partner, today) : undefined;
  const nameOf = (week: number) => getNestedValue(texts, 'schedule.week', { week });
  const blank = hasWideSigns(language) ? '' : ' ';
  const { viewMine, viewPartner } = texts.partner;
  return Array.from({ length: maxWeek }, (_, index) => {
    const week = index + 1;
    const days = getWeekDaysFromStartDate(getWeekStartDate(week, start));
    const range = formatRange(days[0].fullDate, days[6].fullDate, texts, language);
    if (!partnerStart) return { value: week, label: `${nameOf(week)} (${range})` };
    const partnerWeek = Math.round(daysBetween(partnerStart, days[0].fullDate) / 7) + 1;
    const names = [
      viewMine + blank + nameOf(week),
      ...(partnerWeek > 0 ? [viewPartner + blank + nameOf(partnerWeek)] : []),
    ];
    // Where this takes two lines, the dates stand on the second one.
    const unbroken = (part: string) => part.replaceAll(' ', '\u00a0');
    return { value: week, label: `${names.map(unbroken).join(' / ')} ${unbroken(`(${range})`)}` };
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
  const format = (date: Date) => formatDate(date, language, 'shortDay');
  return language.startsWith('en') && isOneMonth
    ? `${format(first)} - ${last.getDate()}`
    : `${format(first)} - ${format(last)}`;
}
