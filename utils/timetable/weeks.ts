/** Monday. The first weekday of a table is counted from 0 Sunday to 6 Saturday. */
export const DEFAULT_WEEK_STARTS_ON = 1;

/** One day of a shown week. */
export interface WeekDay {
  /** The day of the month, as it stands in the header. */
  date: string;
  /** 0 Sunday to 6 Saturday. */
  weekDay: number;
  /** The place within the seven, from 0. */
  dayIndex: number;
  /** 1 Monday to 7 Sunday, as courses count their days. */
  weekDay1To7: number;
  fullDate: Date;
}

export type SemesterWeekStatus = 'not_started' | 'normal' | 'ended';

/** When a table's weeks begin. */
export interface TableCalendar {
  startDate?: string | null;
  weekStartsOn?: number | null;
}

const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());

export const addDays = (date: Date, days: number): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** Whole calendar days from one local date to another; a change to summer time doesn't shift it. */
export function daysBetween(from: Date, to: Date): number {
  const utc = (day: Date) => Date.UTC(day.getFullYear(), day.getMonth(), day.getDate());
  return (utc(to) - utc(from)) / 86_400_000;
}

/**
 * The local date that a text names. What follows a leading year, month and day (a time, a zone) doesn't count. Schools also
 * write "2025/9/1" and "2025-9-1", which a phone doesn't read as a browser does: as no day at all, or as one in UTC.
 */
export function parseLocalDateString(text: string | null | undefined): Date | undefined {
  if (!text) return undefined;
  const day = /^(\d{4})([-/.])(\d{1,2})\2(\d{1,2})/.exec(text);
  return day ? new Date(Number(day[1]), Number(day[3]) - 1, Number(day[4])) : new Date(text);
}

/** "2025-09-01" */
export const toDateText = (date: Date): string =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    String(date.getMonth() + 1).padStart(2, '0'),
    String(date.getDate()).padStart(2, '0'),
  ].join('-');

/** The day of any date value as "2025-09-01", or "" when it names none. */
export function formatDate(value: string | number | Date | null | undefined): string {
  if (value == null || value === '') return '';
  const date = typeof value === 'string' ? parseLocalDateString(value) : new Date(value);
  return date && !Number.isNaN(date.getTime()) ? toDateText(date) : '';
}

/** The first day of the week that holds the date. */
export const getSemesterStartFromReferenceDate = (date: Date, weekStartsOn = DEFAULT_WEEK_STARTS_ON): Date =>
  addDays(date, -((date.getDay() - weekStartsOn + 7) % 7));

/** The first day of a week, counted from the first day of week 1. */
export const getWeekStartDate = (week: number, semesterStart: Date): Date =>
  addDays(semesterStart, (week - 1) * 7);

/** The first day of today's week: a Sunday when weeks start on Sunday. */
export const getThisWeekMonday = (weekStartsOn = DEFAULT_WEEK_STARTS_ON, today = new Date()): Date =>
  getSemesterStartFromReferenceDate(today, weekStartsOn);

/** The first day of a table's week 1; a table without a start date begins with today's week. */
export function getTableStart({ startDate, weekStartsOn }: TableCalendar, today = new Date()): Date {
  const start = parseLocalDateString(startDate);
  const reference = start && !Number.isNaN(start.getTime()) ? start : today;
  return getSemesterStartFromReferenceDate(reference, weekStartsOn ?? DEFAULT_WEEK_STARTS_ON);
}

/** 1 Monday to 7 Sunday. */
export const getWeekday1To7 = (date: Date): number => date.getDay() || 7;

export const getWeekDaysFromStartDate = (start: Date): WeekDay[] =>
  Array.from({ length: 7 }, (_, dayIndex) => {
    const fullDate = addDays(start, dayIndex);
    return {
      date: String(fullDate.getDate()),
      weekDay: fullDate.getDay(),
      dayIndex,
      weekDay1To7: getWeekday1To7(fullDate),
      fullDate,
    };
  });

export const isDayToday = (day: Partial<WeekDay>, today = new Date()): boolean =>
  day.fullDate !== undefined && daysBetween(day.fullDate, today) === 0;

/**
 * The one count of weeks. The aligned start begins week 1, the seven days before it are week -1: there is no week 0.
 * `undefined` when a text names no day.
 */
function countWeeks(startDate: string, weekStartsOn: number, day: Date): number | undefined {
  const start = parseLocalDateString(startDate);
  if (!start || Number.isNaN(start.getTime())) return undefined;
  const days = daysBetween(getSemesterStartFromReferenceDate(start, weekStartsOn), day);
  return days >= 0 ? Math.floor(days / 7) + 1 : -Math.ceil(-days / 7);
}

/** Today's week, below 1 before the semester and above the last week after it. */
export const computeDisplayCurrentWeek = (
  startDate: string | null | undefined,
  weekStartsOn = DEFAULT_WEEK_STARTS_ON,
  today = new Date(),
): number => (startDate ? (countWeeks(startDate, weekStartsOn, today) ?? 1) : 1);

/** Today's week, held within the semester. */
export const computeActualCurrentWeek = (
  startDate: string | null | undefined,
  maxWeek = 20,
  weekStartsOn = DEFAULT_WEEK_STARTS_ON,
  today = new Date(),
): number => Math.max(1, Math.min(computeDisplayCurrentWeek(startDate, weekStartsOn, today), maxWeek));

export function getSemesterWeekStatus(
  startDate: string | null | undefined,
  maxWeek = 20,
  weekStartsOn = DEFAULT_WEEK_STARTS_ON,
  today = new Date(),
): SemesterWeekStatus {
  if (!startDate) return 'not_started';
  const week = countWeeks(startDate, weekStartsOn, today) ?? 1;
  if (week < 1) return 'not_started';
  return week > maxWeek ? 'ended' : 'normal';
}

const parseDay = (text: string | null | undefined): Date | undefined => {
  const date = parseLocalDateString(text);
  return date && !Number.isNaN(date.getTime()) ? startOfDay(date) : undefined;
};

/** The semester week of a date; 0 before the semester and when either date is missing. */
export function computeWeekForSpecificDate(
  date: string | null | undefined,
  { startDate, weekStartsOn }: TableCalendar,
): number {
  const day = parseDay(date);
  if (!day || !startDate) return 0;
  return Math.max(0, countWeeks(startDate, weekStartsOn ?? DEFAULT_WEEK_STARTS_ON, day) ?? 0);
}

/** The same as the grid counts it: a table without a start date begins with today's week. */
export const getWeekInGrid = (date: string | null | undefined, calendar: TableCalendar, today?: Date): number =>
  computeWeekForSpecificDate(date, { ...calendar, startDate: toDateText(getTableStart(calendar, today)) });

/** 1 Monday to 7 Sunday; Monday when the text names no day. */
export function getWeekday1To7FromDate(date: string | null | undefined): number {
  const day = parseDay(date);
  return day ? getWeekday1To7(day) : 1;
}

/** A date on another day of its own week ("2025-09-01", 1, 7: the Sunday after it). */
export function moveWithinWeek(date: string, from: number, to: number, weekStartsOn?: number | null): string {
  const day = parseDay(date);
  const placeOf = (one: number) => (one - (weekStartsOn ?? DEFAULT_WEEK_STARTS_ON) + 7) % 7;
  return day ? toDateText(addDays(day, placeOf(to) - placeOf(from))) : date;
}
