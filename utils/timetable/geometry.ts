import type { DisplayCourse } from './courses';

export const DEFAULT_SLOT_HEIGHT = 60;

/** Where a card sits: its first row, its rows, and its place and height in layout units. */
export interface CourseRenderMetrics {
  displaySlot: number;
  displaySpan: number;
  /** From the top of the first row down to the card. */
  displayTopOffset: number;
  displayHeight: number;
}

export interface CourseSlotLayout extends CourseRenderMetrics {
  course: DisplayCourse;
  hasOverlap: boolean;
  totalCount: number;
  shouldShowBadge: boolean;
  allOverlappingCourses: DisplayCourse[];
}
