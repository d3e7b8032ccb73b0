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

const WEDNESDAY = 3;

/**
 * The term's first day where weeks begin on another one. Each week keeps its Wednesday, whatever day is today: so the term
 * never shifts, however often the first day is changed.
 */
function alignStart(details: TableDetails, weekStartsOn: number): string {
  const wednesday = getSemesterStartFromReferenceDate(addDays(getTableStart(details), 6), WEDNESDAY);
  return toDateText(getSemesterStartFromReferenceDate(wednesday, weekStartsOn));
}

/** The current week keeps its number, unless today is one of the days that now belong to another one. */
export function chooseFirstDay<Form extends DetailsForm>(form: Form, weekStartsOn: number): Form {
  const { fields, isStartPicked } = form;
  const isKept = isStartPicked || !fields.startDate || weekStartsOn === fields.weekStartsOn;
  const startDate = isKept ? fields.startDate : alignStart(fields, weekStartsOn);
  return { ...form, fields: { ...fields, weekStartsOn, startDate } };
}
