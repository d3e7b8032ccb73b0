import { getCourseTimeRange, hasOwnTimes, type DisplayCourse } from '@/utils/timetable/courses';
import { clockMinutes } from '@/utils/timetable/breaks';
import { getCourseRenderMetrics, getGridGeometry } from '@/utils/timetable/geometry';
import type { TimeSlot } from '@/utils/timetable/periods';
import { isInWeekRange } from '@/utils/timetable/visibility';
import { addDays, daysBetween, getTableStart, getWeekStartDate, type TableCalendar } from '@/utils/timetable/weeks';

/** My timetable, my partner's, the classes that meet at the same time, and the hours in which both are free. */
export type PartnerViewMode = 'mine' | 'partner' | 'overlap' | 'free';

type Courses = readonly DisplayCourse[];

const clamp = (value: number, most: number) => Math.max(1, Math.min(value, most));

/**
 * The partner's week that holds most days of mine, where one counts from Sunday and the other from Monday. Before and after
 * the partner's term it is the nearest one.
 */
export function getPartnerEquivalentWeek(
  week: number,
  startDate: string | null | undefined,
  weekStartsOn: number | null | undefined,
  partnerStartDate: string | null | undefined,
  partnerWeekStartsOn: number | null | undefined,
  partnerMaxWeek: number,
): number {
  if (!startDate || !partnerStartDate) return week;
  const middle = addDays(getWeekStartDate(week, getTableStart({ startDate, weekStartsOn })), 3);
  const start = getTableStart({ startDate: partnerStartDate, weekStartsOn: partnerWeekStartsOn });
  return clamp(Math.floor(daysBetween(start, middle) / 7) + 1, partnerMaxWeek);
}

/** The week of a table in which a day lies, held within the term. */
export const getWeekOfDay = (calendar: TableCalendar, maxWeek: number, day: Date, today: Date): number =>
  clamp(Math.floor(daysBetween(getTableStart(calendar, today), day) / 7) + 1, maxWeek);

/** With the first day, calendars that begin on Monday and on Sunday would drift apart by a week at each change of view. */
export const getMiddleOfWeek = (calendar: TableCalendar, week: number, today: Date): Date =>
  addDays(getWeekStartDate(week, getTableStart(calendar, today)), 3);

const cellsOf = ({ day, slot, span }: DisplayCourse) => Array.from({ length: span }, (_, row) => `${day}:${slot + row}`);

const isOverBefore = (one: DisplayCourse, other: DisplayCourse) =>
  hasOwnTimes(one) && hasOwnTimes(other) && clockMinutes(one.endTime) <= clockMinutes(other.startTime);

/** Whether two classes share a cell. With times of their own they may only follow each other in it. */
const areAtOnce = (one: DisplayCourse, other: DisplayCourse) =>
  one.day === other.day &&
  one.slot < other.slot + other.span &&
  other.slot < one.slot + one.span &&
  !isOverBefore(one, other) &&
  !isOverBefore(other, one);

/** The classes of both that meet at once in my week and the partner's, mine first, each side in its colour. */
export function computeOverlapCourses(
  mine: Courses,
  theirs: Courses,
  week: number,
  partnerWeek: number,
  myColor = '#FF4D4F',
  partnerColor = '#1677FF',
): DisplayCourse[] {
  const myWeek = mine.filter((course) => isInWeekRange(course, week));
  const theirWeek = theirs.filter((course) => isInWeekRange(course, partnerWeek));
  const meeting = (courses: Courses, others: Courses, color: string) => {
    const ids = new Set(courses.filter((course) => others.some((other) => areAtOnce(course, other))).map(({ id }) => id));
    return courses.filter(({ id }) => ids.has(id)).map((course) => ({ ...course, color }));
  };
  return [...meeting(myWeek, theirWeek, myColor), ...meeting(theirWeek, myWeek, partnerColor)];
}

const freeCellId = (day: number, slot: number) => `free_${day}_${slot}`;

/** A card for every period in which neither has a class. */
export function computeFreeCourses(
  mine: Courses,
  theirs: Courses,
  week: number,
  partnerWeek: number,
  slotCount: number,
  color = 'rgba(52, 199, 89, 0.6)',
  courseName = '空闲',
): DisplayCourse[] {
  const taken = new Set([
    ...mine.filter((course) => isInWeekRange(course, week)).flatMap(cellsOf),
    ...theirs.filter((course) => isInWeekRange(course, partnerWeek)).flatMap(cellsOf),
  ]);
  return [1, 2, 3, 4, 5, 6, 7].flatMap((day) =>
    Array.from({ length: slotCount }, (_, slot) => slot)
      .filter((slot) => !taken.has(`${day}:${slot}`))
      .map((slot) => ({
        id: freeCellId(day, slot),
        courseName,
        teacher: '',
        room: '',
        building: '',
        note: '',
        day,
        slot,
        span: 1,
        startWeek: week,
        endWeek: week,
        type: 0,
        color,
        ownTime: false,
        isAdjustment: false,
      })),
  );
}

/** Where a free cell goes on in its neighbours. */
export interface FreeEdges {
  above: boolean;
  below: boolean;
  left: boolean;
  right: boolean;
}

/** `days` are the shown days from left to right, 1 Monday to 7 Sunday. */
export function getFreeEdges(courses: Courses, days: readonly number[]): ReadonlyMap<string, FreeEdges> {
  const ids = new Set(courses.map(({ id }) => id));
  const isFree = (day: number | undefined, slot: number) => day !== undefined && ids.has(freeCellId(day, slot));
  return new Map(
    courses.map(({ id, day, slot }) => {
      const column = days.indexOf(day);
      const edges = {
        above: isFree(day, slot - 1),
        below: isFree(day, slot + 1),
        left: isFree(days[column - 1], slot),
        right: isFree(days[column + 1], slot),
      };
      return [id, edges];
    }),
  );
}

/**
 * The classes on the rows of a table whose lessons may be at other times: each takes the rows of its own hours. One that
 * lies outside all rows is left out.
 */
export function placeByClock(courses: Courses, timeSlots: readonly TimeSlot[], rows: readonly TimeSlot[]): Courses {
  const grid = getGridGeometry(rows);
  return courses.flatMap((course) => {
    const times = getCourseTimeRange(course, timeSlots);
    if (!times?.start) return [course];
    const there = getCourseTimeRange(course, rows);
    if (!hasOwnTimes(course) && times.start === there?.start && times.end === there.end) return [course];

    const start = clockMinutes(times.start);
    const end = clockMinutes(times.end);
    if (!grid.timedRows.some((row) => row.end > start && row.start < end)) return [];
    const timed = { ...course, ownTime: true, startTime: times.start, endTime: times.end };
    const { displaySlot: slot, displaySpan: span } = getCourseRenderMetrics(timed, grid);
    return [{ ...timed, slot, span }];
  });
}
