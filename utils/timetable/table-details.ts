import type { TableDetails } from '@/utils/schedule-storage';
import {
  addDays,
  computeDisplayCurrentWeek,
  getSemesterStartFromReferenceDate,
  getTableStart,
  getWeekStartDate,
  toDateText,
} from './weeks';

/** More weeks than this can't be chosen. */
export const LONGEST_TERM = 52;

/** A form in which a table gets its name and calendar. */
export interface DetailsForm {
  fields: TableDetails;
  /** A start date picked by hand stays, whichever week or first day is chosen after it. */
  isStartPicked: boolean;
}

/** Below 1 before the term, and `undefined` without a start date. */
export const currentWeekOf = ({ startDate, weekStartsOn }: TableDetails, today: Date): number | undefined =>
  startDate ? computeDisplayCurrentWeek(startDate, weekStartsOn, today) : undefined;

/** The term's first day when today is in the given week. There is no week 0: week -1 comes right before week 1. */
export function startDateFor(week: number, weekStartsOn: number, today: Date): string {
  const weeksToGo = week > 0 ? 1 - week : -week;
  return toDateText(getWeekStartDate(weeksToGo + 1, getSemesterStartFromReferenceDate(today, weekStartsOn)));
}

/** The current week keeps its number. */
export function chooseFirstDay<Form extends DetailsForm>(form: Form, weekStartsOn: number, today: Date): Form {
  const { fields, isStartPicked } = form;
  const week = currentWeekOf(fields, today);
  const startDate =
    week === undefined || isStartPicked ? fields.startDate : startDateFor(week, weekStartsOn, today);
  return { ...form, fields: { ...fields, weekStartsOn, startDate } };
}

/** The same week 1 where weeks begin on another day: most of its days stay in it, whatever day is today. */
export function startDateWithFirstDay(details: TableDetails, weekStartsOn: number): string {
  if (!details.startDate || weekStartsOn === details.weekStartsOn) return details.startDate;
  return toDateText(getSemesterStartFromReferenceDate(addDays(getTableStart(details), 3), weekStartsOn));
}
