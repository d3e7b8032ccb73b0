import type { AdjustmentFields, ScheduleAdjustment } from '@/api/schedule';
import type { DisplayCourse } from './courses';
import { getId, getReferencedId } from './rows';
import { isCourseVisibleOnDate } from './visibility';
import {
  getWeekday1To7FromDate,
  getWeekInGrid,
  type TableCalendar,
} from './weeks';

/** One class, or all classes of a day. */
type AdjustmentMode = 'course' | 'day';

interface MovedClass extends Omit<AdjustmentFields, 'tableId' | 'startTime' | 'endTime'> {
  /** Set when the class was moved before: that move is changed then. */
  adjustmentId?: string;
  startTime?: string | null;
  endTime?: string | null;
}

export interface AdjustmentDayItem extends MovedClass {
  courseName: string;
}

/** What the form for moving classes edits. */
export interface AdjustmentDraft extends MovedClass {
  mode: AdjustmentMode;
  /** The class's own table: by the time it is saved another may be shown. */
  tableId?: string;
  courseName?: string;
  /** The day that is moved as a whole, with its classes. */
  sourceDate?: string;
  courseCount?: number;
  items?: AdjustmentDayItem[];
}

/** A class as it stands on a day. */
const toDayItem = (course: DisplayCourse, date: string): AdjustmentDayItem => ({
  adjustmentId: course.adjustmentId,
  sourceScheduleId: course.sourceScheduleId || course.id,
  originalDate: course.originalDate || date,
  targetDate: course.specificDate || date,
  courseName: course.courseName,
  startNode: course.slot + 1,
  step: course.span,
  room: course.room,
  teacher: course.teacher,
  ownTime: course.ownTime,
  startTime: course.startTime,
  endTime: course.endTime,
});

export const createCourseDraft = (course: DisplayCourse, date: string): AdjustmentDraft => ({
  mode: 'course',
  ...toDayItem(course, date),
});

/** The classes that really take place on a day, the earliest first. */
export function resolveDayItems(courses: readonly DisplayCourse[], calendar: TableCalendar, date: string) {
  const week = getWeekInGrid(date, calendar);
  const day = getWeekday1To7FromDate(date);
  const items = new Map<string, AdjustmentDayItem>();
  for (const course of courses) {
    if (course.day !== day || !isCourseVisibleOnDate(course, date, week)) continue;
    const item = toDayItem(course, date);
    const key = `${item.sourceScheduleId} ${item.originalDate}`;
    if (!items.has(key)) items.set(key, item);
  }
  return { courseCount: items.size, items: [...items.values()].sort((a, b) => a.startNode - b.startNode) };
}

export function createDayDraft(
  courses: readonly DisplayCourse[],
  calendar: TableCalendar,
  date: string,
): AdjustmentDraft {
  const { courseCount, items } = resolveDayItems(courses, calendar, date);
  return {
    mode: 'day',
    sourceScheduleId: items[0]?.sourceScheduleId ?? '',
    originalDate: date,
    sourceDate: date,
    targetDate: date,
    startNode: items[0]?.startNode ?? 1,
    step: items[0]?.step ?? 1,
    room: '',
    teacher: '',
    ownTime: false,
    courseCount,
    items,
  };
}

/** Another day to move; where its classes go stays as it was chosen. */
export const chooseSourceDay = (
  draft: AdjustmentDraft,
  courses: readonly DisplayCourse[],
  calendar: TableCalendar,
  date: string,
): AdjustmentDraft => ({ ...createDayDraft(courses, calendar, date), targetDate: draft.targetDate });

/** From a whole day to its first class, with all that is known of it, or as it was left on the way to the day. */
export const chooseClass = (draft: AdjustmentDraft): AdjustmentDraft => ({
  ...draft,
  ...(draft.courseName === undefined && draft.items?.[0]),
  targetDate: draft.targetDate,
  mode: 'course',
});

/** In whichever order they were chosen. */
export const choosePeriods = (first: number, last: number) => ({
  startNode: Math.min(first, last),
  step: Math.abs(last - first) + 1,
});

/** A class that was moved before; none for a record that can't be changed. */
export function toRecordDraft(record: ScheduleAdjustment, courseName: string): AdjustmentDraft | undefined {
  const adjustmentId = getId(record);
  const sourceScheduleId = getReferencedId(record.sourceScheduleId);
  if (!adjustmentId || !sourceScheduleId) return undefined;
  return {
    mode: 'course',
    adjustmentId,
    courseName,
    sourceScheduleId,
    originalDate: record.originalDate ?? '',
    targetDate: record.targetDate ?? '',
    startNode: record.startNode ?? 1,
    step: record.step ?? 1,
    room: record.room ?? '',
    teacher: record.teacher ?? '',
    ownTime: !!record.ownTime,
    startTime: record.startTime || undefined,
    endTime: record.endTime || undefined,
  };
}

/**
 * The draft as the table is by now: a class that was dragged just before its form was opened belongs to another weekly
 * meeting since, or has left the day that is moved; and what was deleted on another phone would be refused with all the rest
 * of its day.
 */
export function withNewestMeetings(
  draft: AdjustmentDraft,
  courses: readonly DisplayCourse[],
  calendar: TableCalendar,
): AdjustmentDraft {
  const meetingsOn = ({ sourceScheduleId, originalDate }: MovedClass) => {
    const source = courses.find(({ id }) => id === sourceScheduleId);
    const meetings = courses.filter((one) => one.courseId === source?.courseId && !one.isAdjustment);
    return resolveDayItems(meetings, calendar, originalDate).items;
  };
  const settle = <Moved extends MovedClass>(moved: Moved): Moved => {
    const items = meetingsOn(moved);
    const isThere = items.some(({ sourceScheduleId }) => sourceScheduleId === moved.sourceScheduleId);
    if (moved.adjustmentId || isThere || items.length === 0) return moved;
    return { ...moved, sourceScheduleId: items[0].sourceScheduleId };
  };
  const earlierMove = ({ sourceScheduleId, originalDate }: MovedClass) =>
    courses.find((one) => one.sourceScheduleId === sourceScheduleId && one.originalDate === originalDate);
  const items = draft.items
    ?.map(settle)
    .filter((item) => earlierMove(item) || meetingsOn(item).length > 0)
    .map((item) => ({ ...item, adjustmentId: earlierMove(item)?.adjustmentId }));
  return { ...settle(draft), items };
}

/**
 * Whether a moved class goes back to where its weekly meeting has it. Kept as a moved one, it would stay behind when the
 * meeting itself gets another day.
 */
export function isReturn(
  moved: MovedClass,
  targetDate: string,
  courses: readonly DisplayCourse[],
  calendar: TableCalendar,
): boolean {
  const source = courses.filter(({ id }) => id === moved.sourceScheduleId).map((one) => ({ ...one, excludedDates: [] }));
  const [own] = resolveDayItems(source, calendar, targetDate).items;
  const say = (one: MovedClass) => JSON.stringify(toAdjustmentFields(one, targetDate));
  return !!moved.adjustmentId && !!own && say(own) === say(moved);
}

/** What the server is told of a moved class. */
export const toAdjustmentFields = (
  { sourceScheduleId, originalDate, startNode, step, room, teacher, ownTime, startTime, endTime }: MovedClass,
  targetDate: string,
): Omit<AdjustmentFields, 'tableId'> => ({
  sourceScheduleId,
  originalDate,
  targetDate,
  startNode,
  step,
  room,
  teacher,
  ownTime,
  startTime: (ownTime && startTime) || null,
  endTime: (ownTime && endTime) || null,
});
