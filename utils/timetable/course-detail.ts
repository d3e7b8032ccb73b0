import { getNestedValue } from '@/i18n/lookup';
import type { TextKey, TextParams, Texts } from '@/i18n/texts';
import { formatCourseWeekRange, getCourseMergeKey, getCourseTime, type DisplayCourse } from './courses';
import type { OtherWeekDisplayMode } from './display-settings';
import type { TimeSlot } from './periods';
import { isCourseVisibleOnDate, takesPlaceInWeek } from './visibility';

/** A time at which a course meets, with everyone and every place that belongs to it. */
export interface CourseDetailEntry {
  dayName: string;
  timeStr: string;
  teacher: string;
  locationStr: string;
  duration: string;
  weekRangeStr: string;
}

/** What a tap on a card may mean: the classes of the shown week, or those of other weeks behind a grey card. */
export function getTappedCourses(
  course: DisplayCourse,
  week: number,
  overlapping: readonly DisplayCourse[],
  mode: OtherWeekDisplayMode,
): readonly DisplayCourse[] {
  const wantsThisWeek = mode === 'hidden' || takesPlaceInWeek(course, week);
  return overlapping.filter((one) => takesPlaceInWeek(one, week) === wantsThisWeek);
}

/**
 * A course may meet twice in one cell, in two rooms or for different lengths. One of another week, or just removed,
 * stands for itself.
 */
export function buildCourseDetailEntries(
  courses: readonly DisplayCourse[],
  course: DisplayCourse,
  week: number,
  timeSlots: readonly TimeSlot[],
  texts: Texts,
): CourseDetailEntry[] {
  const t = (key: TextKey, params?: TextParams) => getNestedValue(texts, key, params);
  /** A moved class takes place in the shown week, whatever a table without a start date makes of its day. */
  const weeksOf = (meeting: DisplayCourse) =>
    formatCourseWeekRange(meeting.specificDate ? { startWeek: week, endWeek: week, type: 0 } : meeting, t);
  const meetings = courses.filter(
    (one) =>
      one.day === course.day &&
      one.slot === course.slot &&
      getCourseMergeKey(one) === getCourseMergeKey(course) &&
      isCourseVisibleOnDate(one, course.date ?? '', week),
  );
  const isOneOfThem = meetings.some(({ id }) => id === course.id);

  const byTime = new Map<string, DisplayCourse[]>();
  for (const meeting of isOneOfThem ? meetings : [course]) {
    const time = getCourseTime(meeting, timeSlots);
    byTime.set(time, [...(byTime.get(time) ?? []), meeting]);
  }
  return [...byTime]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([timeStr, group]) => ({
      dayName: texts.schedule.dayNamesFull[course.day % 7],
      timeStr,
      teacher: joinDistinct(group.map(({ teacher }) => teacher)),
      locationStr: joinDistinct(group.map(({ room }) => room)),
      duration: t('schedule.sections', { count: group[0].span }),
      weekRangeStr: joinDistinct(group.map(weeksOf)),
    }));
}

const joinDistinct = (texts: readonly string[]) => [...new Set(texts.filter(Boolean))].join('、');
