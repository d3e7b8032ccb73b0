import type { WeekType } from '@/api/schedule';
import type { OtherWeekDisplayMode } from './display-settings';

/** The weeks in which a course meets. */
export interface WeekRule {
  startWeek: number;
  endWeek: number;
  type: WeekType;
}

interface DatedWeekRule extends WeekRule {
  specificDate?: string;
  excludedDates?: readonly string[];
}

/** Older callers and records say it with a boolean: everything or nothing. */
export type OtherWeekMode = OtherWeekDisplayMode | boolean;

const fitsParity = (type: WeekType, week: number) =>
  type === 1 ? week % 2 === 1 : type === 2 ? week % 2 === 0 : true;

export const isInWeekRange = ({ startWeek, endWeek, type }: WeekRule, week: number): boolean =>
  startWeek <= week && week <= endWeek && fitsParity(type, week);

/** Whether the course still meets in some later week. */
export function hasCourseOccurrenceAfterWeek({ startWeek, endWeek, type }: WeekRule, week: number): boolean {
  const next = Math.max(startWeek, week + 1);
  return (fitsParity(type, next) ? next : next + 1) <= endWeek;
}

/** Whether the course is shown in a week; "unfinished" is measured from today's week, not from the shown one. */
export function isCourseInWeek(
  course: WeekRule,
  week: number,
  mode: OtherWeekMode = false,
  currentWeek = week,
): boolean {
  if (isInWeekRange(course, week)) return true;
  if (mode === false || mode === 'hidden') return false;
  return mode === true || mode === 'all' || hasCourseOccurrenceAfterWeek(course, currentWeek);
}

/** Whether the course is shown on a day ("2025-09-08") of the shown week. A moved class shows on its new day alone. */
export function isCourseVisibleOnDate(
  course: DatedWeekRule,
  date: string,
  week: number,
  mode: OtherWeekMode = false,
  currentWeek = week,
): boolean {
  if (course.specificDate) return course.specificDate === date;
  if (course.excludedDates?.includes(date)) return false;
  return isCourseInWeek(course, week, mode, currentWeek);
}

/** Whether a shown course takes place in that week. A moved class is seen on its new day alone, so there it does. */
export const takesPlaceInWeek = (course: DatedWeekRule, week: number): boolean =>
  !!course.specificDate || isInWeekRange(course, week);

export const getWeeksForSlot = (startWeek: number, endWeek: number, type: WeekType): number[] =>
  Array.from({ length: Math.max(0, endWeek - startWeek + 1) }, (_, index) => startWeek + index).filter((week) =>
    fitsParity(type, week),
  );
