import type { DayPeriod } from '@/api/schedule';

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
