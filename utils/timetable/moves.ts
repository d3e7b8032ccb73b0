import type { DisplayCourse } from './courses';
import { isInWeekRange } from './visibility';

/** A class that was dropped elsewhere. Until the table says so too, it is drawn there. */
export interface PendingMove {
  /** The card as it was lifted. */
  course: DisplayCourse;
  week: number;
  /** Where it was let go: the day from 1 Monday to 7 Sunday, and the row from 0. */
  day: number;
  slot: number;
}

const SAME = ['courseId', 'courseName', 'day', 'slot', 'span', 'room', 'teacher', 'ownTime'] as const satisfies (keyof DisplayCourse)[];

/** Whether two meetings are the same class in other weeks: a week that was moved by itself parts the others. */
const isSameClass = (one: DisplayCourse, other: DisplayCourse) =>
  !one.isAdjustment && SAME.every((key) => one[key] === other[key]);

/** All weekly meetings that make up the class, wherever it still stands at the same time: what a student calls every week. */
export const getAllWeeks = (courses: readonly DisplayCourse[], meeting: DisplayCourse): DisplayCourse[] => [
  meeting,
  ...courses.filter((one) => one.id !== meeting.id && isSameClass(one, meeting)),
];

/**
 * The weekly meeting that a card stands for in a week. A move before this one may have given the class of that week an id
 * of its own since the card was lifted. None for a card of another week.
 */
export const findMeeting = (
  courses: readonly DisplayCourse[],
  { course, week }: Pick<PendingMove, 'course' | 'week'>,
): DisplayCourse | undefined => {
  const inWeek = courses.filter((one) => isInWeekRange(one, week));
  return inWeek.find(({ id }) => id === course.id) ?? inWeek.find((one) => isSameClass(one, course));
};

/** The courses of a week with the classes where they were dropped. */
export const placeMoves = (courses: readonly DisplayCourse[], moves: readonly PendingMove[], week: number) =>
  moves
    .filter((move) => move.week === week)
    .reduce((placed, move) => {
      const { day, slot } = move;
      const meeting = findMeeting(placed, move);
      return placed.map((course) => (course === meeting ? { ...course, day, slot } : course));
    }, courses);
