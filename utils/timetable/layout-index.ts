import type { DisplayCourse } from './courses';
import type { CourseRenderMetrics } from './geometry';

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
  allOverlappingCourses: DisplayCourse[];
  /** False on the parts that only take touches. */
  isStartSlot: boolean;
}

/** The segments of every grid cell, by `getCourseLayoutIndexKey`. */
export type CourseLayoutIndex = ReadonlyMap<string, readonly CourseLayoutSegment[]>;

export const getCourseLayoutIndexKey = (date: string, row: number): string => `${date}:${row}`;
