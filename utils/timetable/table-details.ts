import type { TableDetails } from '@/utils/schedule-storage';
import {
  addDays,
  computeDisplayCurrentWeek,
  getSemesterStartFromReferenceDate,
  getTableStart,
  getWeekStartDate,
  toDateText,
  type TableCalendar,
} from './weeks';

/** More weeks than this can't be chosen. */
export const LONGEST_TERM = 52;

/** A form in which a table gets its name and calendar. */
export interface DetailsForm {
  fields: TableDetails;
  /** Set with a start date that was picked by hand. It stays, whichever week is chosen after it. */
  picked?: Pick<TableDetails, 'startDate' | 'weekStartsOn'>;
}

/** Below 1 before the term, and `undefined` without a start date. */
export const currentWeekOf = ({ startDate, weekStartsOn }: TableDetails, today: Date): number | undefined =>
  startDate ? computeDisplayCurrentWeek(startDate, weekStartsOn, today) : undefined;

/** The term's first day when today is in the given week. There is no week 0: week -1 comes right before week 1. */
export function startDateFor(week: number, weekStartsOn: number, today: Date): string {
  const weeksToGo = week > 0 ? 1 - week : -week;
  return toDateText(getWeekStartDate(weeksToGo + 1, getSemesterStartFromReferenceDate(today, weekStartsOn)));
}

export function pickStart<Form extends DetailsForm>(form: Form, date: Date): Form {
  const fields = { ...form.fields, startDate: toDateText(date) };
  return { ...form, fields, picked: fields };
}

const WEDNESDAY = 3;

/**
 * The term's first day where weeks begin on another one. Each week keeps its Wednesday, whatever day is today: so the term
 * never shifts, however often the first day is changed.
 */
function alignStart(calendar: TableCalendar, weekStartsOn: number): string {
  const wednesday = getSemesterStartFromReferenceDate(addDays(getTableStart(calendar), 6), WEDNESDAY);
  return toDateText(getSemesterStartFromReferenceDate(wednesday, weekStartsOn));
}

/**
 * The current week keeps its number, unless today is one of the days that now belong to another one. A picked start date
 * stays, unless the term would begin a week earlier with it: where weeks begin on Tuesday, a Monday ends the one before.
 */
export function chooseFirstDay<Form extends DetailsForm>(form: Form, weekStartsOn: number): Form {
  const { fields, picked } = form;
  const known = picked ?? fields;
  const isKept = !known.startDate || weekStartsOn === known.weekStartsOn;
  const aligned = isKept ? known.startDate : alignStart(known, weekStartsOn);
  const startDate = picked && picked.startDate > aligned ? picked.startDate : aligned;
  return { ...form, fields: { ...fields, weekStartsOn, startDate } };
}
