import type { WeekType } from '@/api/schedule';
import type { TextKey, TextParams } from '@/i18n/texts';
import { DEFAULT_COURSE_COLOR } from './defaults';
import type { TimeSlot } from './periods';
import type { WeekRule } from './visibility';

/** One meeting of a course, or one moved class, as the phone keeps it: counted in class periods from 1. */
export interface CourseEntry {
  id: string;
  courseId?: string;
  courseName: string;
  teacher: string;
  room: string;
  /** 1 Monday to 7 Sunday. */
  day: number;
  startNode: number;
  step: number;
  startWeek: number;
  endWeek: number;
  type: WeekType;
  note: string;
  color: string;
  /** The meeting has clock times of its own instead of class periods. */
  ownTime: boolean;
  startTime?: string;
  endTime?: string;
  adjustmentId?: string;
  sourceScheduleId?: string;
  /** The one day on which a moved class meets. */
  specificDate?: string;
  originalDate?: string;
  /** The days from which a class was moved away. */
  excludedDates?: string[];
  isAdjustment: boolean;
}

/** A card of the grid, of Home, of the widgets and of the live status: counted in grid rows from 0. */
export interface DisplayCourse extends Omit<CourseEntry, 'startNode' | 'step'> {
  building: string;
  /** The first grid row, from 0. */
  slot: number;
  /** The number of grid rows. */
  span: number;
  /** The day on which the card is drawn. */
  date?: string;
}

/** Entries as cards of the grid. What an entry lacks takes its usual value; cards stay as they are. */
export const convertCoursesData = (rows: readonly Partial<CourseEntry & DisplayCourse>[]): DisplayCourse[] =>
  rows.map((row, index) => ({
    id: row.id || `course_${index}`,
    courseId: row.courseId,
    courseName: row.courseName || '',
    teacher: row.teacher || '',
    room: row.room || '',
    building: '',
    day: row.day || 1,
    slot: row.slot ?? (row.startNode || 1) - 1,
    span: row.span || row.step || 1,
    startWeek: row.startWeek || 1,
    endWeek: row.endWeek || 20,
    type: row.type || 0,
    note: row.note || '',
    color: row.color || DEFAULT_COURSE_COLOR,
    date: row.date,
    ownTime: !!row.ownTime,
    startTime: row.startTime || undefined,
    endTime: row.endTime || undefined,
    adjustmentId: row.adjustmentId || undefined,
    sourceScheduleId: row.sourceScheduleId || undefined,
    specificDate: row.specificDate || undefined,
    originalDate: row.originalDate || undefined,
    excludedDates: Array.isArray(row.excludedDates) ? row.excludedDates : undefined,
    isAdjustment: !!row.isAdjustment,
  }));

export const hasOwnTimes = (course: Pick<DisplayCourse, 'ownTime' | 'startTime' | 'endTime'>): boolean =>
  course.ownTime && !!course.startTime && !!course.endTime;

/** When a course begins and ends: at its own clock times, else at those of its rows. */
export function getCourseTimeRange(
  course: Pick<DisplayCourse, 'slot' | 'span' | 'ownTime' | 'startTime' | 'endTime'>,
  timeSlots: readonly TimeSlot[],
): { start: string; end: string } | undefined {
  if (hasOwnTimes(course)) return { start: course.startTime!, end: course.endTime! };
  const first = timeSlots[course.slot];
  // A spare row has no times, so a course that ends there counts to the end of its first row.
  return first && { start: first.start, end: timeSlots[course.slot + course.span - 1]?.end || first.end };
}

/** "08:00 - 09:35" */
export function getCourseTime(course: DisplayCourse, timeSlots: readonly TimeSlot[]): string {
  const times = getCourseTimeRange(course, timeSlots);
  return times?.start ? `${times.start} - ${times.end}` : '';
}

/** A moved class says so before its name; `adjusted` is the word for it. */
export const formatCourseName = (
  { courseName, isAdjustment }: Pick<DisplayCourse, 'courseName' | 'isAdjustment'>,
  adjusted: string,
): string => (isAdjustment ? `[${adjusted}]${courseName}` : courseName);

export const getCourseLocation = (course: Pick<DisplayCourse, 'room'>): string => course.room || '';

/** "Week 1-16 (Odd)" */
export function formatCourseWeekRange(
  { startWeek, endWeek, type }: WeekRule,
  t: (key: TextKey, params?: TextParams) => string,
): string {
  const weeks =
    startWeek === endWeek
      ? t('schedule.week', { week: startWeek })
      : t('schedule.weekRange', { start: startWeek, end: endWeek });
  if (type === 1) return weeks + t('schedule.weekSingleSuffix');
  return type === 2 ? weeks + t('schedule.weekDoubleSuffix') : weeks;
}

/** The same for all meetings and moved classes of one course. */
export const getCourseMergeKey = ({ courseId, courseName, id }: DisplayCourse): string =>
  String(courseId ?? '') || courseName || id || '';

/** The same for a meeting and for the classes moved away from it. */
export const getCourseStableKey = (course: DisplayCourse): string =>
  String(
    course.sourceScheduleId ||
      course.id ||
      [course.courseName, course.day, course.slot, course.startWeek, course.endWeek].join('_'),
  );
