import { clockMinutes, isEveningStudyTransition, isLunchBreakTransition, type ClockReading } from './breaks';
import { hasOwnTimes, type DisplayCourse } from './courses';
import { SPARE_ROW_MINUTES, type TimeSlot } from './periods';

export const DEFAULT_SLOT_HEIGHT = 60;

/** A card keeps this distance from the top of its first row and from the bottom of its last one. */
export const COURSE_ITEM_VERTICAL_INSET = 1;

const SHORTEST_CARD = 18;

/** The rows of a week grid from top to bottom, with the break rows between them: for drawing, dragging and layout. */
export interface GridGeometry {
  readonly timeSlots: readonly TimeSlot[];
  readonly rowHeight: number;
  /** The top of every row, in layout units from the top of the grid. */
  readonly tops: readonly number[];
  /** When the rows begin and end, in minutes since midnight; those without readable clock times are left out. */
  readonly timedRows: readonly { row: number; start: number; end: number }[];
}

export interface GridOptions {
  showLunchBreak?: boolean;
  showEveningStudy?: boolean;
  /** The morning study takes half a row above the first one. */
  showMorningStudy?: boolean;
  rowHeight?: number;
  clocks?: ClockReading;
}

const measured = new WeakMap<readonly TimeSlot[], Map<string, GridGeometry>>();

/** Measures a grid once for every list of rows and set of options. */
export function getGridGeometry(timeSlots: readonly TimeSlot[], options: GridOptions = {}): GridGeometry {
  const { showLunchBreak, showEveningStudy, showMorningStudy, rowHeight = DEFAULT_SLOT_HEIGHT, clocks } = options;
  const key = [!!showLunchBreak, !!showEveningStudy, !!showMorningStudy, rowHeight, clocks].join();
  let grids = measured.get(timeSlots);
  if (!grids) measured.set(timeSlots, (grids = new Map()));
  const known = grids.get(key);
  if (known) return known;

  let next = showMorningStudy ? rowHeight / 2 : 0;
  const tops = timeSlots.map((slot, row) => {
    const rows = [timeSlots[row - 1], slot, clocks] as const;
    const hasBreak =
      (showLunchBreak && isLunchBreakTransition(...rows)) || (showEveningStudy && isEveningStudyTransition(...rows));
    if (hasBreak) next += rowHeight;
    const top = next;
    next += rowHeight;
    return top;
  });
  const timedRows = timeSlots
    .map((slot, row) => ({ row, start: clockMinutes(slot.start), end: clockMinutes(slot.end) }))
    .filter(({ start, end }) => end > start);
  // Below the last period, the spare rows stand for an hour each.
  const last = timedRows.at(-1);
  for (let row = (last?.row ?? timeSlots.length) + 1; last && row < timeSlots.length; row++) {
    const start = last.end + (row - last.row - 1) * SPARE_ROW_MINUTES;
    timedRows.push({ row, start, end: start + SPARE_ROW_MINUTES });
  }
  const grid = { timeSlots, rowHeight, tops, timedRows };
  grids.set(key, grid);
  return grid;
}

/** The top of a row. Below the last row the grid goes on without breaks. */
export function getSlotTop(row: number, { tops, rowHeight }: GridGeometry): number {
  const last = tops.length - 1;
  if (row <= last) return tops[row];
  return last < 0 ? row * rowHeight : tops[last] + (row - last) * rowHeight;
}

/** The row under a height of the grid; none on a break row and outside the rows. */
export function getSlotAt(y: number, { tops, rowHeight }: GridGeometry): number | undefined {
  const row = tops.findIndex((top) => top <= y && y < top + rowHeight);
  return row < 0 ? undefined : row;
}

/** Where a card sits: its first row, its rows, and its place and height in layout units. */
export interface CourseRenderMetrics {
  displaySlot: number;
  displaySpan: number;
  /** From the top of the first row down to the card. */
  displayTopOffset: number;
  displayHeight: number;
}

/** A card with clock times of its own lies where its minutes fall within the rows; any other card fills its rows. */
export function getCourseRenderMetrics(course: DisplayCourse, grid: GridGeometry): CourseRenderMetrics {
  const { rowHeight, timedRows } = grid;
  const byRows = {
    displaySlot: course.slot,
    displaySpan: course.span,
    displayTopOffset: 0,
    displayHeight: course.span * rowHeight - 2 * COURSE_ITEM_VERTICAL_INSET,
  };
  if (!hasOwnTimes(course)) return byRows;
  const start = clockMinutes(course.startTime);
  const end = clockMinutes(course.endTime);
  if (!(end > start)) return byRows;
  const covered = timedRows.filter((row) => row.end > start && row.start < end);
  if (covered.length === 0) {
    const next = timedRows.find((row) => row.start >= end);
    return next ? { ...getPlaceBefore(next.row, grid), displaySlot: next.row, displaySpan: 1 } : byRows;
  }

  const first = covered[0];
  const last = covered[covered.length - 1];
  const offsetIn = (row: typeof first, minute: number) => {
    const within = Math.min(Math.max(minute, row.start), row.end);
    return ((within - row.start) / (row.end - row.start)) * rowHeight;
  };
  const displayTopOffset = offsetIn(first, start);
  const rowsBetween = getSlotTop(last.row, grid) - getSlotTop(first.row, grid);
  const height = rowsBetween + offsetIn(last, end) - displayTopOffset;
  return {
    displaySlot: first.row,
    displaySpan: last.row - first.row + 1,
    displayTopOffset,
    displayHeight: Math.max(height - 2 * COURSE_ITEM_VERTICAL_INSET, SHORTEST_CARD),
  };
}

/** A card between two periods has their break row to itself; without one it takes the upper half of the next period. */
function getPlaceBefore(row: number, grid: GridGeometry) {
  const breakHeight = row > 0 ? getSlotTop(row, grid) - getSlotTop(row - 1, grid) - grid.rowHeight : 0;
  return breakHeight > 0
    ? { displayTopOffset: -breakHeight, displayHeight: breakHeight - 2 * COURSE_ITEM_VERTICAL_INSET }
    : // A little above the period's own card, which so gives way.
      { displayTopOffset: -COURSE_ITEM_VERTICAL_INSET, displayHeight: grid.rowHeight / 2 };
}

/** The full height of a card that fills its rows, with the break rows inside it. */
export const getStandardCourseHeight = (
  { displaySlot, displaySpan }: Pick<CourseRenderMetrics, 'displaySlot' | 'displaySpan'>,
  grid: GridGeometry,
): number =>
  getSlotTop(displaySlot + displaySpan - 1, grid) -
  getSlotTop(displaySlot, grid) +
  grid.rowHeight -
  2 * COURSE_ITEM_VERTICAL_INSET;
