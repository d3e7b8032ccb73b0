import type { DayPeriod, TimeNode } from '@/api/schedule';
import { clockMinutes } from './breaks';
import type { CourseEntry, DisplayCourse } from './courses';
import { DEFAULT_TIME_SLOTS } from './defaults';

/** One row of the week grid. Its place in the list is the row that a course names in `slot`. */
export interface TimeSlot {
  /** Empty in a spare row. */
  start: string;
  end: string;
  /** The class period, counted from 1. */
  node?: number;
  period?: DayPeriod;
  /** A spare row below the class periods. */
  isEmpty?: boolean;
}

export type CourseRows = readonly (Partial<Pick<DisplayCourse, 'slot' | 'span' | 'ownTime' | 'endTime'>> &
  Partial<Pick<CourseEntry, 'startNode' | 'step'>>)[];

/** The spare rows of a table without courses, to add the first ones into. */
const SPARE_ROWS = 2;

/** Classes with clock times of their own may take place after the last period. */
export const SPARE_ROW_MINUTES = 60;

/** The rows of the grid: the class periods in order, then spare rows for courses that end later. */
export function parseTimeNodesToSlots(nodes: readonly TimeNode[] | null | undefined, courses?: CourseRows): TimeSlot[] {
  if (!nodes?.length) return [];
  const rows: TimeSlot[] = [...nodes]
    .sort((a, b) => a.node - b.node)
    .map(({ startTime, endTime, node, period }) => ({
      start: startTime,
      end: endTime,
      node,
      ...(period && { period }),
    }));
  const end = clockMinutes(rows[rows.length - 1].end);
  const reached = (courses ?? []).flatMap(({ slot, startNode, span, step, ownTime, endTime }) => [
    (slot ?? (startNode ?? 1) - 1) + (span ?? step ?? 1),
    rows.length + ((ownTime && Math.ceil((clockMinutes(endTime) - end) / SPARE_ROW_MINUTES)) || 0),
  ]);
  const spare = reached.length ? Math.max(...reached) - rows.length : SPARE_ROWS;
  const lastNode = rows[rows.length - 1].node ?? 0;
  for (let i = 1; i <= spare; i++) rows.push({ start: '', end: '', node: lastNode + i, isEmpty: true });
  return rows;
}

export const getDefaultTimeNodes = (): TimeNode[] =>
  DEFAULT_TIME_SLOTS.map(({ start, end }, index) => ({ node: index + 1, startTime: start, endTime: end }));
