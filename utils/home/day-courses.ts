import type { ScheduleViewConfig } from '@/utils/schedule-storage';
import { clockMinutes } from '@/utils/timetable/breaks';
import { getCourseTimeRange, type DisplayCourse } from '@/utils/timetable/courses';
import type { TimeSlot } from '@/utils/timetable/periods';
import { isCourseVisibleOnDate, isInWeekRange } from '@/utils/timetable/visibility';
import {
  computeActualCurrentWeek,
  computeWeekForSpecificDate,
  DEFAULT_WEEK_STARTS_ON,
  getSemesterWeekStatus,
  getWeekday1To7FromDate,
  parseLocalDateString,
} from '@/utils/timetable/weeks';

export type TableWeeks = Pick<ScheduleViewConfig, 'startDate' | 'weekStartsOn' | 'maxWeek'>;

/** A course as Home lists it, with its clock times worked out once. */
export interface HomeCourse extends DisplayCourse {
  /** "08:00", or empty where neither the course nor its class periods tell. */
  start: string;
  end: string;
  /** Minutes since midnight; a course without a time comes last and never begins or ends. */
  startMinute: number;
  endMinute: number;
  /** Told where several tables are shown together. */
  tableName?: string;
}

/** One of the tables that feed a module. Its own weeks decide when its courses meet. */
export interface HomeTable {
  weeks: TableWeeks;
  courses: readonly DisplayCourse[];
  /** With the clock times, worked out once and only for courses of a day that is shown. */
  complete: (course: DisplayCourse) => HomeCourse;
}

const toMinute = (clock: string) => (clock ? clockMinutes(clock, 'lenient') || 0 : Number.MAX_SAFE_INTEGER);

export function toHomeTable(
  { tableId = 'current', weeks, courses, timeSlots }: {
    tableId?: string;
    weeks: TableWeeks;
    courses: readonly DisplayCourse[];
    timeSlots: readonly TimeSlot[];
  },
  tableName?: string,
): HomeTable {
  const known = new Map<DisplayCourse, HomeCourse>();
  const complete = (course: DisplayCourse): HomeCourse => {
    const found = known.get(course);
    if (found) return found;
    const { start = '', end = '' } = getCourseTimeRange(course, timeSlots) ?? {};
    const startMinute = toMinute(start);
    const endMinute = toMinute(end);
    const completed = {
      ...course,
      id: `${tableId}-${course.id}`,
      start,
      end,
      startMinute,
      // From 23:00 to 00:30, it isn't over before the day is.
      endMinute: start && endMinute < startMinute ? endMinute + 24 * 60 : endMinute,
      tableName,
    };
    known.set(course, completed);
    return completed;
  };
  return { weeks, courses, complete };
}

/** Courses of several tables as one day has them; those that begin together keep their order. */
export const getDayCourses = (tables: readonly HomeTable[], date: string): HomeCourse[] =>
  tables.flatMap((table) => coursesOn(table, date).map(table.complete)).sort((a, b) => a.startMinute - b.startMinute);

export const countDayCourses = (tables: readonly HomeTable[], date: string): number =>
  tables.reduce((sum, table) => sum + coursesOn(table, date).length, 0);

function coursesOn({ weeks, courses }: HomeTable, date: string): readonly DisplayCourse[] {
  const { startDate, maxWeek } = weeks;
  // A table without a start date stays in its first week.
  const week = startDate ? computeWeekForSpecificDate(date, weeks) : 1;
  if (week < 1 || week > (maxWeek || 20)) return [];
  const weekday = getWeekday1To7FromDate(date);
  return courses.filter((course) => course.day === weekday && isCourseVisibleOnDate(course, date, week));
}

const getStatus = ({ startDate, weekStartsOn, maxWeek }: TableWeeks, today: string) =>
  getSemesterWeekStatus(startDate, maxWeek || 20, weekStartsOn, parseLocalDateString(today));

/** Before and after its semester a table has no classes, neither today nor this week. */
const getRunning = (tables: readonly HomeTable[], today: string) =>
  tables.filter(({ weeks }) => getStatus(weeks, today) === 'normal');

export const getTodayCourses = (tables: readonly HomeTable[], today: string): HomeCourse[] =>
  getDayCourses(getRunning(tables, today), today);

/** The class that runs, else the next one. A class still runs in the minute in which it ends. */
export function findNowNextCourse(todayCourses: readonly HomeCourse[], minute: number) {
  const course = todayCourses.find(({ start, end, endMinute }) => start && end && endMinute >= minute);
  return course && { course, isNow: course.startMinute <= minute };
}

/** How many of today's classes are over, and how many there are. */
export const countDoneToday = (todayCourses: readonly HomeCourse[], minute: number) => ({
  done: todayCourses.filter(({ endMinute }) => endMinute <= minute).length,
  all: todayCourses.length,
});

/** The same for this week, from the day with which the table begins its weeks; a moved class counts on both days. */
export function countDoneThisWeek(tables: readonly HomeTable[], today: string, minute: number) {
  const weekday = getWeekday1To7FromDate(today);
  const isDone = getRunning(tables, today).flatMap(({ weeks, courses, complete }) => {
    const { startDate, weekStartsOn, maxWeek } = weeks;
    const week = computeActualCurrentWeek(startDate, maxWeek || 20, weekStartsOn, parseLocalDateString(today));
    const placeOf = (day: number) => (day - (weekStartsOn ?? DEFAULT_WEEK_STARTS_ON) + 7) % 7;
    return courses
      .filter((course) => isInWeekRange(course, week))
      .map((course) =>
        course.day === weekday ? complete(course).endMinute <= minute : placeOf(course.day) < placeOf(weekday),
      );
  });
  return { done: isDone.filter(Boolean).length, all: isDone.length };
}
