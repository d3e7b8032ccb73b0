import type { Course, CourseSchedule, FullSchedule, Identified, ScheduleAdjustment, WeekType } from '@/api/schedule';
import type { CourseEntry } from './courses';
import { DEFAULT_COURSE_COLOR } from './defaults';
import { computeWeekForSpecificDate, formatDate, getWeekday1To7FromDate, type TableCalendar } from './weeks';

/** A weekly meeting with the days from which classes were moved away, or one moved class on its new day. */
export interface ScheduleRow extends CourseSchedule {
  excludeDates: string[];
  adjustmentId?: string;
  sourceScheduleId?: string;
  courseName?: string;
  note?: string;
  color?: string;
  specificDate?: string;
  originalDate?: string;
  isAdjustment?: boolean;
}

/** Some servers write the id itself as `{ $oid }`, as their database has it. */
export const getId = (record: (Identified & { $oid?: string }) | null | undefined): string =>
  getReferencedId(record?._id || record?.id || record?.$oid);

/** A reference comes as an id or as the record itself. */
export const getRecord = <Kind extends Identified>(reference: string | Kind | null | undefined): Kind | undefined =>
  typeof reference === 'object' ? (reference ?? undefined) : undefined;

export const getReferencedId = (reference: string | Identified | null | undefined): string =>
  typeof reference === 'object' ? getId(reference) : String(reference ?? '');

/** A moved class with plain days: some servers write a time behind them. */
export const withPlainDates = (adjustment: ScheduleAdjustment): ScheduleAdjustment => ({
  ...adjustment,
  originalDate: formatDate(adjustment.originalDate) || adjustment.originalDate,
  targetDate: formatDate(adjustment.targetDate) || adjustment.targetDate,
});

/** The weekly meetings of a table, then its moved classes. */
export function buildScheduleRowsWithAdjustments(
  schedules: readonly CourseSchedule[] | null | undefined,
  adjustments: readonly ScheduleAdjustment[] | null | undefined,
  calendar: TableCalendar,
): ScheduleRow[] {
  const moved = (adjustments ?? []).map(withPlainDates);
  const movedAway = new Map<string, Set<string>>();
  for (const { sourceScheduleId, originalDate } of moved) {
    const source = getReferencedId(sourceScheduleId);
    if (source && originalDate) movedAway.set(source, (movedAway.get(source) ?? new Set()).add(originalDate));
  }
  return [
    ...(schedules ?? []).map((rule) => ({ ...rule, excludeDates: [...(movedAway.get(getId(rule)) ?? [])] })),
    ...moved.map((adjustment, index) => toScheduleRow(adjustment, index, calendar)),
  ];
}

function toScheduleRow(adjustment: ScheduleAdjustment, index: number, calendar: TableCalendar): ScheduleRow {
  const { targetDate } = adjustment;
  const course = getRecord(adjustment.courseId);
  const id = `adjustment_${getId(adjustment) || index}`;
  const week = computeWeekForSpecificDate(targetDate, calendar) || 1;
  return {
    id,
    _id: id,
    adjustmentId: getId(adjustment),
    sourceScheduleId: getReferencedId(adjustment.sourceScheduleId),
    courseId: getReferencedId(adjustment.courseId),
    courseName: course?.courseName ?? '',
    teacher: adjustment.teacher ?? course?.teacher ?? '',
    room: adjustment.room ?? '',
    day: getWeekday1To7FromDate(targetDate),
    startNode: adjustment.startNode ?? 1,
    step: adjustment.step ?? 1,
    startWeek: week,
    endWeek: week,
    type: 0,
    note: course?.note ?? '',
    color: course?.color ?? DEFAULT_COURSE_COLOR,
    ownTime: adjustment.ownTime ?? false,
    startTime: adjustment.startTime,
    endTime: adjustment.endTime,
    specificDate: targetDate,
    originalDate: adjustment.originalDate,
    isAdjustment: true,
    excludeDates: [],
  };
}

/** Everything that meets in a table, as the phone keeps it: the one way from the server's records to the grid. */
export function toCourseEntries(
  { courses, schedules, adjustments }: Partial<Pick<FullSchedule, 'courses' | 'schedules' | 'adjustments'>>,
  calendar: TableCalendar,
): CourseEntry[] {
  const byId = new Map((courses ?? []).map((course) => [getId(course), course]));
  return buildScheduleRowsWithAdjustments(schedules, adjustments, calendar).map((row, index) =>
    toCourseEntry(row, getRecord(row.courseId) ?? byId.get(getReferencedId(row.courseId)), index),
  );
}

/**
 * A count of weeks or periods, of which no school has more. Others write it as well, and whatever draws or lists them
 * would never end with millions, on either side of zero.
 */
export const soundCount = (count: number | null | undefined, usual: number): number =>
  Math.max(1, Math.min(100, Number(count) || usual));

const DAYS = [1, 2, 3, 4, 5, 6, 7] as const;
const WEEK_TYPES = [0, 1, 2] as const;

/** Others write numbers as texts, too. A day that no week has counts as one that wasn't told. */
export const soundDay = (day: number | null | undefined): number => DAYS.find((one) => one === Number(day)) ?? 1;

export const soundWeekType = (type: number | null | undefined): WeekType =>
  WEEK_TYPES.find((one) => one === Number(type)) ?? 0;

/** What the row doesn't say, its course does. */
const toCourseEntry = (row: ScheduleRow, course: Course | undefined, index: number): CourseEntry => ({
  id: getId(row) || `schedule_${index}`,
  courseId: getId(course) || getReferencedId(row.courseId),
  adjustmentId: row.adjustmentId || undefined,
  sourceScheduleId: row.sourceScheduleId || undefined,
  courseName: course?.courseName || row.courseName || '',
  teacher: row.teacher || course?.teacher || '',
  room: row.room || '',
  day: soundDay(row.day),
  startNode: soundCount(row.startNode, 1),
  step: soundCount(row.step, 1),
  startWeek: soundCount(row.startWeek, 1),
  endWeek: soundCount(row.endWeek, 20),
  type: soundWeekType(row.type),
  note: course?.note || row.note || '',
  color: course?.color || row.color || DEFAULT_COURSE_COLOR,
  ownTime: !!row.ownTime,
  startTime: row.startTime || undefined,
  endTime: row.endTime || undefined,
  specificDate: row.specificDate || undefined,
  originalDate: row.originalDate || undefined,
  excludedDates: row.excludeDates,
  isAdjustment: !!row.isAdjustment,
});
