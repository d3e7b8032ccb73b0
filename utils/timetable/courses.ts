import type { WeekType } from '@/api/schedule';

/** One meeting of a course, or one moved class, as the phone keeps it: counted in class periods from 1. */
export interface CourseEntry {
  id: string;
  courseId?: string;
  courseName: string;
  teacher: string;
  room: string;
  /** 1 Monday to 7 Sunday. */
  day: number;
  startNode: number;
  step: number;
  startWeek: number;
  endWeek: number;
  type: WeekType;
  note: string;
  color: string;
  /** The meeting has clock times of its own instead of class periods. */
  ownTime: boolean;
  startTime?: string;
  endTime?: string;
  adjustmentId?: string;
  sourceScheduleId?: string;
  /** The one day on which a moved class meets. */
  specificDate?: string;
  originalDate?: string;
  /** The days from which a class was moved away. */
  excludedDates?: string[];
  isAdjustment: boolean;
}

/** A card of the grid, of Home, of the widgets and of the live status: counted in grid rows from 0. */
export interface DisplayCourse extends Omit<CourseEntry, 'startNode' | 'step'> {
  building: string;
  /** The first grid row, from 0. */
  slot: number;
  /** The number of grid rows. */
  span: number;
  /** The day on which the card is drawn. */
  date?: string;
}
