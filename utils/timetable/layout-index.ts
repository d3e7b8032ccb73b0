import { getCourseStableKey, hasOwnTimes, withDate, type DisplayCourse } from './courses';
import {
  COURSE_ITEM_VERTICAL_INSET,
  DEFAULT_SLOT_HEIGHT,
  getCourseRenderMetrics,
  getGridGeometry,
  getSlotTop,
  getStandardCourseHeight,
  type CourseRenderMetrics,
  type GridGeometry,
} from './geometry';
import type { TimeSlot } from './periods';
import { isCourseVisibleOnDate, isInWeekRange, type OtherWeekMode } from './visibility';
import { toDateText, type WeekDay } from './weeks';

/** Positions that differ by no more than this are the same. */
const LAYOUT_EPSILON = 0.01;

/** One visible piece of a card, or the part of a piece that reaches into a further row and only takes touches. */
export interface CourseLayoutSegment extends CourseRenderMetrics {
  course: DisplayCourse;
  /** From the top of the segment's row down to the segment. */
  renderTopOffset: number;
  renderHeight: number;
  /** The height of the whole card. */
  originalDisplayHeight: number;
  dragTopOffset: number;
  segmentKey: string;
  /** Only the card's largest piece shows its texts. */
  showContent: boolean;
  clipTop: boolean;
  clipBottom: boolean;
  flattenTop: boolean;
  flattenBottom: boolean;
  hasOverlap: boolean;
  totalCount: number;
  shouldShowBadge: boolean;
  allOverlappingCourses: readonly DisplayCourse[];
  /** False on the parts that only take touches. */
  isStartSlot: boolean;
}

/** The segments of every grid cell, by `getCourseLayoutIndexKey`. */
export type CourseLayoutIndex = ReadonlyMap<string, readonly CourseLayoutSegment[]>;

interface Interval {
  start: number;
  end: number;
}

interface CourseLayoutEntry extends Interval {
  course: DisplayCourse;
  metrics: CourseRenderMetrics;
  stableKey: string;
  priorityKey: string;
  /** Cards of other weeks only fill what this week's cards leave free. */
  isThisWeek: boolean;
}

const NO_SLOTS: readonly TimeSlot[] = [];

const byText = new Intl.Collator();

export const getCourseLayoutIndexKey = (date: string, row: number): string => `${date}:${row}`;

/** Where every card of a week is drawn, and what stays visible of cards that overlap. */
export function buildCourseLayoutIndex(
  courses: readonly DisplayCourse[],
  week: number,
  weekDays: readonly Partial<WeekDay>[],
  mode: OtherWeekMode,
  timeSlots: readonly TimeSlot[] = NO_SLOTS,
  showLunchBreak = false,
  showEveningStudy = false,
  slotHeight = DEFAULT_SLOT_HEIGHT,
  currentWeek = week,
): CourseLayoutIndex {
  const grid = getGridGeometry(timeSlots, { showLunchBreak, showEveningStudy, rowHeight: slotHeight });
  const dates: (string | undefined)[] = [];
  for (const { weekDay1To7, fullDate } of weekDays) {
    if (weekDay1To7 && fullDate) dates[weekDay1To7] = toDateText(fullDate);
  }

  const days = new Map<string, CourseLayoutEntry[]>();
  let count = 0;
  for (const course of courses) {
    const date = dates[course.day];
    if (!date || !isCourseVisibleOnDate(course, date, week, mode, currentWeek)) continue;
    const entry = createEntry(withDate(course, date), isInWeekRange(course, week), count++, grid);
    const day = days.get(date);
    if (day) day.push(entry);
    else days.set(date, [entry]);
  }

  const index = new Map<string, readonly CourseLayoutSegment[]>();
  for (const [date, entries] of days) {
    getDayCells(entries, grid).forEach((cell, row) => index.set(getCourseLayoutIndexKey(date, row), cell));
  }
  return index;
}

function createEntry(
  course: DisplayCourse,
  isThisWeek: boolean,
  number: number,
  grid: GridGeometry,
): CourseLayoutEntry {
  const metrics = getCourseRenderMetrics(course, grid);
  const start = getSlotTop(metrics.displaySlot, grid) + metrics.displayTopOffset + COURSE_ITEM_VERTICAL_INSET;
  const height = hasOwnTimes(course) ? metrics.displayHeight : getStandardCourseHeight(metrics, grid);
  const stableKey = getCourseStableKey(course);
  return { course, metrics, start, end: start + height, stableKey, priorityKey: `${stableKey}:${number}`, isThisWeek };
}

/** This week's cards first, then from top to bottom, the taller one first. */
function compareEntries(a: CourseLayoutEntry, b: CourseLayoutEntry): number {
  return (
    Number(b.isThisWeek) - Number(a.isThisWeek) ||
    a.start - b.start ||
    b.end - b.start - (a.end - a.start) ||
    byText.compare(a.stableKey, b.stableKey) ||
    byText.compare(a.priorityKey, b.priorityKey)
  );
}

const overlaps = (a: Interval, b: Interval) =>
  a.start < b.end - LAYOUT_EPSILON && b.start < a.end - LAYOUT_EPSILON;

/** What is left of an interval when others lie over it. */
function subtractIntervals(interval: Interval, occupied: readonly Interval[]): Interval[] {
  let pieces = [interval];
  for (const taken of occupied) {
    if (!pieces.some((piece) => overlaps(piece, taken))) continue;
    pieces = pieces.flatMap((piece) => {
      if (!overlaps(piece, taken)) return piece;
      return [
        { start: piece.start, end: taken.start },
        { start: taken.end, end: piece.end },
      ].filter(({ start, end }) => end - start > LAYOUT_EPSILON);
    });
  }
  return pieces;
}

/** The cards that show how many overlap them: the first one of every chain of overlapping cards. */
function findBadgeOwners(entries: readonly CourseLayoutEntry[]): Set<CourseLayoutEntry> {
  const owners = new Set<CourseLayoutEntry>();
  let owner: CourseLayoutEntry | undefined;
  let chain: Interval = { start: 0, end: 0 };
  // From top to bottom, a chain goes on as long as the next card begins above its end.
  for (const entry of entries) {
    if (owner && overlaps(chain, entry)) {
      owners.add(owner);
      chain.end = Math.max(chain.end, entry.end);
    } else {
      owner = entry;
      chain = { start: entry.start, end: entry.end };
    }
  }
  return owners;
}

/** The segments of one day by row. */
type DayCells = ReadonlyMap<number, readonly CourseLayoutSegment[]>;

/** The days laid last, by their first card: a day whose cards didn't change keeps its segments and isn't redrawn. */
const laidDays = new WeakMap<
  DisplayCourse,
  { entries: readonly CourseLayoutEntry[]; grid: GridGeometry; cells: DayCells }
>();

function getDayCells(entries: readonly CourseLayoutEntry[], grid: GridGeometry): DayCells {
  const [{ course }] = entries;
  const known = laidDays.get(course);
  const isSame = (entry: CourseLayoutEntry, position: number) => {
    const other = known!.entries[position];
    return (
      entry.course === other.course && entry.isThisWeek === other.isThisWeek && entry.priorityKey === other.priorityKey
    );
  };
  if (known?.grid === grid && known.entries.length === entries.length && entries.every(isSame)) return known.cells;

  const cells = new Map<number, CourseLayoutSegment[]>();
  layOutDay([...entries].sort(compareEntries), grid, (row, segment) => {
    const cell = cells.get(row);
    if (cell) cell.push(segment);
    else cells.set(row, [segment]);
  });
  laidDays.set(course, { entries, grid, cells });
  return cells;
}

/** Lays the cards of one day one by one; each keeps what the earlier ones leave free. */
function layOutDay(
  entries: readonly CourseLayoutEntry[],
  grid: GridGeometry,
  add: (row: number, segment: CourseLayoutSegment) => void,
) {
  const thisWeek = entries.filter((entry) => entry.isThisWeek);
  const badgeOwners = findBadgeOwners(thisWeek);
  entries.forEach((entry, position) => {
    const { course, metrics, start, end, isThisWeek } = entry;
    const earlier = entries.slice(0, position);
    const pieces = subtractIntervals(
      { start, end },
      isThisWeek ? earlier : earlier.map((other) => (other.isThisWeek ? widen(other) : other)),
    );
    if (pieces.length === 0) return;
    const largest = pieces.reduce((best, piece) => (piece.end - piece.start > best.end - best.start ? piece : best));
    const later = entries.slice(position + 1).filter((other) => other.isThisWeek || !isThisWeek);
    const reachesAcross = (edge: number) =>
      later.some((other) => other.start < edge - LAYOUT_EPSILON && other.end > edge + LAYOUT_EPSILON);
    const allOverlappingCourses = entries.filter((other) => overlaps(entry, other)).map((other) => other.course);
    const shouldShowBadge = badgeOwners.has(entry);
    const totalCount = shouldShowBadge ? thisWeek.filter((other) => overlaps(entry, other)).length : 0;

    pieces.forEach((piece, number) => {
      let row = metrics.displaySlot;
      while (row + 1 < grid.tops.length && grid.tops[row + 1] <= piece.start + LAYOUT_EPSILON) row++;
      const segment: CourseLayoutSegment = {
        course,
        ...metrics,
        renderTopOffset: piece.start - getSlotTop(row, grid),
        renderHeight: piece.end - piece.start,
        originalDisplayHeight: end - start,
        dragTopOffset: piece.start - start + COURSE_ITEM_VERTICAL_INSET,
        segmentKey: `${entry.priorityKey}:${number}:${piece.start.toFixed(2)}:${piece.end.toFixed(2)}`,
        showContent: piece === largest,
        clipTop: piece.start > start + LAYOUT_EPSILON,
        clipBottom: piece.end < end - LAYOUT_EPSILON,
        flattenTop: reachesAcross(piece.start),
        flattenBottom: reachesAcross(piece.end),
        hasOverlap: allOverlappingCourses.length > 1,
        totalCount,
        shouldShowBadge,
        allOverlappingCourses,
        isStartSlot: true,
      };
      add(row, segment);
      addTouchAreas(segment, piece, row, start, grid, add);
    });
  });
}

const widen = ({ start, end }: Interval): Interval => ({
  start: start - COURSE_ITEM_VERTICAL_INSET,
  end: end + COURSE_ITEM_VERTICAL_INSET,
});

/** Every further row that a piece reaches into gets a part that only takes touches. */
function addTouchAreas(
  segment: CourseLayoutSegment,
  piece: Interval,
  firstRow: number,
  cardStart: number,
  { tops, rowHeight }: GridGeometry,
  add: (row: number, segment: CourseLayoutSegment) => void,
) {
  for (let row = firstRow + 1; row < tops.length && tops[row] < piece.end; row++) {
    const start = Math.max(piece.start, tops[row]);
    const height = Math.min(piece.end, tops[row] + rowHeight) - start;
    if (height <= LAYOUT_EPSILON) continue;
    add(row, {
      ...segment,
      renderTopOffset: start - tops[row],
      renderHeight: height,
      dragTopOffset: start - cardStart + COURSE_ITEM_VERTICAL_INSET,
      segmentKey: `${segment.segmentKey}:hit:${row}`,
      showContent: false,
      totalCount: 0,
      shouldShowBadge: false,
      isStartSlot: false,
    });
  }
}
