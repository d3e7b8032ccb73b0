import { createContext, type Dispatch, type SetStateAction } from 'react';
import type { DisplayCourse } from '@/utils/timetable/courses';

/** A grid cell: the day from 1 Monday to 7 Sunday, and the row from 0. */
export interface GridCell {
  day: number;
  slotIndex: number;
}

/** Class periods that a new course should take. */
export interface FreePeriods {
  day: number;
  /** Counted from 1. */
  startNode: number;
  step: number;
}

/** What a touch on the courses of a week leads to. */
export interface GridHandlers {
  /** `overlapping` holds every course that lies under the card or over it, itself included. */
  onCoursePress: (course: DisplayCourse, week: number, overlapping: readonly DisplayCourse[]) => void;
  /** The card was dragged and let go, on a cell or beside all of them. Without it cards stay where they are. */
  onCourseDrop?: (course: DisplayCourse, week: number, target: GridCell | undefined) => void;
}

/*
 * What changes while the weeks stand still. Only the marks, the selection and the spinner read it, so that nothing
 * else is drawn again for a tick of the clock or a tap on a free cell.
 */

export const ClockContext = createContext({ today: '', minute: -1 });

export type SelectCell = Dispatch<SetStateAction<GridCell | undefined>>;

interface Selection {
  cell?: GridCell;
  select: SelectCell;
  addCourse?: (periods: FreePeriods) => void;
}

/** The free cell that was tapped. It stays chosen in the other weeks too, wherever it is free. */
export const SelectionContext = createContext<Selection>({ select: () => {} });

interface Refresh {
  /** The week that was pulled down and still waits. */
  week?: number;
  refresh: (week: number) => void;
}

export const RefreshContext = createContext<Refresh>({ refresh: () => {} });

/** Keeps all weeks at one height, so that a swipe leads to the same hours of the next week. */
export function createSharedScroll() {
  let height = 0;
  const pages = new Map<number, (y: number) => void>();
  return {
    get: () => height,
    /** A week whose page can be moved; answers with its leaving. */
    join(week: number, moveTo: (y: number) => void) {
      pages.set(week, moveTo);
      return () => void pages.delete(week);
    },
    /** A week has come to rest, and the others follow. */
    rest(week: number, y: number) {
      if (y === height) return;
      height = y;
      pages.forEach((moveTo, other) => other !== week && moveTo(y));
    },
  };
}

export const ScrollContext = createContext(createSharedScroll());
