import type { DisplayCourse } from './courses';
import { getCourseRenderMetrics, getGridGeometry, type CourseRenderMetrics, type GridGeometry } from './geometry';
import { isCourseVisibleOnDate, isInWeekRange, type OtherWeekMode } from './visibility';
import { toDateText, type WeekDay } from './weeks';

/** The one card that begins in a grid cell, with the others that begin there too. */
export interface CourseSlotLayout extends CourseRenderMetrics {
  course: DisplayCourse;
  hasOverlap: false;
  totalCount: number;
  shouldShowBadge: boolean;
  allOverlappingCourses: DisplayCourse[];
}

/** A cell of the grid and the week in which it is looked at. */
interface Cell {
  date: string;
  slot: number;
  week: number;
  mode?: OtherWeekMode;
  currentWeek?: number;
}

const EMPTY_GRID = getGridGeometry([]);

/** The cards that cover a cell. Those of other weeks count only where none of this week does. */
export function getCoursesByDayAndSlot(
  courses: readonly DisplayCourse[],
  { date, slot, week, mode, currentWeek }: Cell,
  grid: GridGeometry = EMPTY_GRID,
): DisplayCourse[] {
  const covering = courses.filter((course) => {
    if (course.date !== date || !isCourseVisibleOnDate(course, date, week, mode, currentWeek)) return false;
    const { displaySlot, displaySpan } = getCourseRenderMetrics(course, grid);
    return displaySlot <= slot && slot < displaySlot + displaySpan;
  });
  const thisWeek = covering.filter((course) => isInWeekRange(course, week));
  return thisWeek.length > 0 ? thisWeek : covering;
}

/** What a cell shows: nothing, or the tallest card that begins there. */
export function getCourseLayoutData(
  courses: readonly DisplayCourse[],
  weekDays: readonly Partial<WeekDay>[],
  cell: Cell,
  grid: GridGeometry = EMPTY_GRID,
): [] | [CourseSlotLayout] {
  const dates = new Map(weekDays.map(({ weekDay1To7, fullDate }) => [weekDay1To7, fullDate && toDateText(fullDate)]));
  const dated = courses.map((course) => ({ ...course, date: dates.get(course.day) }));
  const beginning = getCoursesByDayAndSlot(dated, cell, grid)
    .map((course) => ({ course, metrics: getCourseRenderMetrics(course, grid) }))
    .filter(({ metrics }) => metrics.displaySlot === cell.slot)
    .sort(
      (a, b) =>
        b.metrics.displayHeight - a.metrics.displayHeight ||
        a.course.courseName.localeCompare(b.course.courseName, 'zh-Hans-CN'),
    );
  if (beginning.length === 0) return [];
  const [{ course, metrics }] = beginning;
  const allOverlappingCourses = beginning.map((one) => one.course);
  const totalCount = isInWeekRange(course, cell.week) ? beginning.length : 0;
  return [{ course, ...metrics, hasOverlap: false, totalCount, shouldShowBadge: totalCount > 1, allOverlappingCourses }];
}
