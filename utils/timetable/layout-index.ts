import { getCourseStableKey, hasOwnTimes, type DisplayCourse } from './courses';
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
import { isCourseVisibleOnDate, takesPlaceInWeek, type OtherWeekMode } from './visibility';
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

/** A course on one of its days. */
interface DayCourse {
  course: DisplayCourse;
  /** Cards of other weeks only fill what this week's cards leave free. */
  isThisWeek: boolean;
  /** Its place among all courses of the week. */
  number: number;
}

/** A card in the column of its day. */
interface CourseLayoutEntry extends Interval, DayCourse {
  metrics: CourseRenderMetrics;
  /** Where its time ends: a short card, or one between two periods, may take room of the next one without meeting its classes. */
  timeEnd: number;
  stableKey: string;
}

type Timed = Pick<CourseLayoutEntry, 'start' | 'timeEnd'>;

const NO_SLOTS: readonly TimeSlot[] = [];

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

  const days = new Map<string, DayCourse[]>();
  let number = 0;
  for (const course of courses) {
    const date = dates[course.day];
    if (!date || !isCourseVisibleOnDate(course, date, week, mode, currentWeek)) continue;
    const dayCourse = { course, isThisWeek: takesPlaceInWeek(course, week), number: number++ };
    const day = days.get(date);
    if (day) day.push(dayCourse);
    else days.set(date, [dayCourse]);
  }

  const index = new Map<string, readonly CourseLayoutSegment[]>();
  for (const [date, dayCourses] of days) {
    getDayCells(date, dayCourses, grid).forEach((cell, row) => index.set(getCourseLayoutIndexKey(date, row), cell));
  }
  return index;
}

/** The segments of one day by row. */
type DayCells = ReadonlyMap<number, readonly CourseLayoutSegment[]>;

/** The days laid last. One whose courses didn't change keeps its segments, so that its cards aren't redrawn. */
const laidDays = new Map<string, { courses: readonly DayCourse[]; grid: GridGeometry; cells: DayCells }>();

/** More than the days of a year: whoever looks at several timetables doesn't fill the memory. */
const MOST_LAID_DAYS = 400;

function getDayCells(date: string, courses: readonly DayCourse[], grid: GridGeometry): DayCells {
  const known = laidDays.get(date);
  if (known && known.grid === grid && isSameDay(known.courses, courses)) return known.cells;
  const cells = new Map<number, CourseLayoutSegment[]>();
  const entries = courses.map((dayCourse) => createEntry(date, dayCourse, grid)).sort(compareEntries);
  layOutDay(entries, grid, (row, segment) => {
    const cell = cells.get(row);
    if (cell) cell.push(segment);
    else cells.set(row, [segment]);
  });
  if (laidDays.size >= MOST_LAID_DAYS) laidDays.clear();
  laidDays.set(date, { courses, grid, cells });
  return cells;
}

const isSameDay = (known: readonly DayCourse[], courses: readonly DayCourse[]) =>
  known.length === courses.length &&
  known.every(({ course, isThisWeek, number }, at) => {
    const other = courses[at];
    return course === other.course && isThisWeek === other.isThisWeek && number === other.number;
  });

function createEntry(date: string, { course, isThisWeek, number }: DayCourse, grid: GridGeometry): CourseLayoutEntry {
  const metrics = getCourseRenderMetrics(course, grid);
  const rowTop = getSlotTop(metrics.displaySlot, grid) + COURSE_ITEM_VERTICAL_INSET;
  const start = rowTop + metrics.displayTopOffset;
  const end = start + (hasOwnTimes(course) ? metrics.displayHeight : getStandardCourseHeight(metrics, grid));
  const lastRow = getSlotTop(metrics.displaySlot + metrics.displaySpan - 1, grid);
  return {
    course: course.date === date ? course : { ...course, date },
    isThisWeek,
    number,
    metrics,
    start,
    end,
    timeEnd: Math.min(end, start < rowTop ? rowTop : lastRow + grid.rowHeight),
    stableKey: getCourseStableKey(course),
  };
}

const getPriorityKey = ({ stableKey, number }: CourseLayoutEntry) => `${stableKey}:${number}`;

/** This week's cards first, then from top to bottom, the taller one first. */
function compareEntries(a: CourseLayoutEntry, b: CourseLayoutEntry): number {
  return (
    Number(b.isThisWeek) - Number(a.isThisWeek) ||
    a.start - b.start ||
    b.end - b.start - (a.end - a.start) ||
    compareTexts(a.stableKey, b.stableKey) ||
    compareTexts(getPriorityKey(a), getPriorityKey(b))
  );
}

/** Ids only need some lasting order; the first collation of an app costs more than the whole week. */
const compareTexts = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

/** Whether two classes take place at the same time. */
const overlaps = (a: Timed, b: Timed) =>
  Math.min(a.timeEnd, b.timeEnd) - Math.max(a.start, b.start) > LAYOUT_EPSILON;

/** What the cards laid before it leave free of a card. */
function getFreePieces(card: CourseLayoutEntry, entries: readonly CourseLayoutEntry[]): Interval[] {
  let pieces: Interval[] = [{ start: card.start, end: card.end }];
  for (const other of entries) {
    if (other === card || pieces.length === 0) break;
    const gap = other.isThisWeek && !card.isThisWeek ? COURSE_ITEM_VERTICAL_INSET : 0;
    if (other.start - gap < card.end && card.start < other.end + gap) {
      pieces = cutOut(pieces, other.start - gap, other.end + gap);
    }
  }
  return pieces;
}

/** The pieces without what lies between two heights. */
const cutOut = (pieces: readonly Interval[], from: number, to: number): Interval[] =>
  pieces
    .flatMap(({ start, end }) => [
      { start, end: Math.min(end, from) },
      { start: Math.max(start, to), end },
    ])
    .filter(({ start, end }) => end - start > LAYOUT_EPSILON);

/** The cards that show how many overlap them: the first one of every chain of overlapping cards. */
function findBadgeOwners(entries: readonly CourseLayoutEntry[]): Set<CourseLayoutEntry> {
  const owners = new Set<CourseLayoutEntry>();
  let owner: CourseLayoutEntry | undefined;
  let chain: Timed = { start: 0, timeEnd: 0 };
  // From top to bottom, a chain goes on as long as the next card begins above its end.
  for (const entry of entries) {
    if (owner && overlaps(chain, entry)) {
      owners.add(owner);
      chain.timeEnd = Math.max(chain.timeEnd, entry.timeEnd);
    } else {
      owner = entry;
      chain = { start: entry.start, timeEnd: entry.timeEnd };
    }
  }
  return owners;
}

/** Lays the cards of one day one by one; each keeps what the earlier ones leave free. */
function layOutDay(
  entries: readonly CourseLayoutEntry[],
  grid: GridGeometry,
  add: (row: number, segment: CourseLayoutSegment) => void,
) {
  const cards = entries.map((entry) => ({ entry, pieces: getFreePieces(entry, entries) }));
  const thisWeek = entries.filter((entry) => entry.isThisWeek);
  const badgeOwners = findBadgeOwners(thisWeek);
  // Of a class that lies wholly behind others, only a number tells.
  for (const { entry: hidden, pieces } of cards) {
    if (!hidden.isThisWeek || pieces.length > 0) continue;
    const above = thisWeek.filter((other) => overlaps(other, hidden));
    if (!above.some((other) => badgeOwners.has(other))) badgeOwners.add(above[0]);
  }
  for (const { entry, pieces } of cards) {
    if (pieces.length === 0) continue;
    const { course, metrics, start, end, isThisWeek } = entry;
    const largest = pieces.reduce((best, piece) => (piece.end - piece.start > best.end - best.start ? piece : best));
    const overlapping = entries.filter((other) => overlaps(entry, other));
    const allOverlappingCourses = overlapping.map((other) => other.course);
    const shouldShowBadge = badgeOwners.has(entry);
    const totalCount = shouldShowBadge ? overlapping.filter((other) => other.isThisWeek).length : 0;
    /** Whether a card that is laid later, and doesn't give way to this one, reaches across an edge. */
    const isCrossed = (edge: number) =>
      entries.some(
        (other) =>
          edge - other.start > LAYOUT_EPSILON &&
          other.end - edge > LAYOUT_EPSILON &&
          (other.isThisWeek || !isThisWeek) &&
          compareEntries(entry, other) < 0,
      );

    pieces.forEach((piece, number) => {
      let row = metrics.displaySlot;
      while (row + 1 < grid.tops.length && grid.tops[row + 1] - piece.start <= LAYOUT_EPSILON) row++;
      // Written out field by field: a week holds hundreds of these, and spreading is several times slower.
      const segment: CourseLayoutSegment = {
        course,
        displaySlot: metrics.displaySlot,
        displaySpan: metrics.displaySpan,
        displayTopOffset: metrics.displayTopOffset,
        displayHeight: metrics.displayHeight,
        renderTopOffset: piece.start - getSlotTop(row, grid),
        renderHeight: piece.end - piece.start,
        originalDisplayHeight: end - start,
        dragTopOffset: piece.start - start + COURSE_ITEM_VERTICAL_INSET,
        segmentKey: `${getPriorityKey(entry)}:${number}:${piece.start.toFixed(2)}:${piece.end.toFixed(2)}`,
        showContent: piece === largest,
        clipTop: piece.start - start > LAYOUT_EPSILON,
        clipBottom: end - piece.end > LAYOUT_EPSILON,
        flattenTop: isCrossed(piece.start),
        flattenBottom: isCrossed(piece.end),
        hasOverlap: allOverlappingCourses.length > 1,
        totalCount,
        shouldShowBadge,
        allOverlappingCourses,
        isStartSlot: true,
      };
      add(row, segment);
      addTouchAreas(segment, piece, row, start, grid, add);
    });
  }
}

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
