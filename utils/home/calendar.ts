import { addDays, daysBetween, getSemesterStartFromReferenceDate, getWeekday1To7, toDateText } from '@/utils/timetable/weeks';

/** One day on Home's calendar. Its weeks begin on Monday, whatever a table says. */
export interface CalendarCell {
  /** The day as "2025-09-01". */
  key: string;
  date: Date;
  /** False for the days of the months around it. */
  isCurrentMonth: boolean;
}

const getMonday = (date: Date) => getSemesterStartFromReferenceDate(date, 1);

const getCells = (first: Date, days: number, month: number): CalendarCell[] =>
  Array.from({ length: days }, (_, index) => {
    const date = addDays(first, index);
    return { key: toDateText(date), date, isCurrentMonth: date.getMonth() === month };
  });

export const getWeekCells = (date: Date): CalendarCell[] => getCells(getMonday(date), 7, date.getMonth());

/** The month of a day in whole weeks. */
export function getMonthCells(date: Date): CalendarCell[] {
  const first = new Date(date.getFullYear(), date.getMonth(), 1);
  const days = getWeekday1To7(first) - 1 + getDaysOfMonth(date);
  return getCells(getMonday(first), Math.ceil(days / 7) * 7, date.getMonth());
}

export const getDaysOfMonth = (date: Date): number => new Date(date.getFullYear(), date.getMonth() + 1, 0).getDate();

/** The same day of another month, or its last one where the month is shorter. */
export function moveByMonths(date: Date, months: number): Date {
  const first = new Date(date.getFullYear(), date.getMonth() + months, 1);
  return addDays(first, Math.min(date.getDate(), getDaysOfMonth(first)) - 1);
}

/** By how many weeks one day lies after another. */
export const weeksBetween = (from: Date, to: Date): number => daysBetween(getMonday(from), getMonday(to)) / 7;
