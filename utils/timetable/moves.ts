import { inAccountTurn } from '@/utils/http/session';
import type { DisplayCourse } from './courses';
import { getWeeksForSlot, isInWeekRange } from './visibility';

/** A class that was dropped elsewhere. Until the table says so too, it is drawn there. */
export interface PendingMove {
  /** The card as it was lifted. */
  course: DisplayCourse;
  week: number;
  /** Where it was let go: the day from 1 Monday to 7 Sunday, and the row from 0. */
  day: number;
  slot: number;
}

/** Weekly meetings change one after another: moving a single week gives the others new ids. */
export const inMoveTurn = <Result>(work: () => Promise<Result>) => inAccountTurn('move a class', work);

/** Until then the server may not know a class by the id that it has here. */
export const untilMovesAreSent = () => inMoveTurn(async () => {});

const SAME = ['courseId', 'courseName', 'span', 'room', 'teacher', 'ownTime'] as const satisfies (keyof DisplayCourse)[];

/** Whether two meetings are the same class in other weeks, at whatever time. */
const isSameClass = (one: DisplayCourse, other: DisplayCourse) =>
  !one.isAdjustment && SAME.every((key) => one[key] === other[key]);

/** Two classes of a course: the parts of one share no week. */
const shareWeek = (one: DisplayCourse, other: DisplayCourse) =>
  getWeeksForSlot(one.startWeek, one.endWeek, one.type).some((week) => isInWeekRange(other, week));

/** A week that was moved by itself parts the others. */
const isSameTime = (one: DisplayCourse, other: DisplayCourse) => one.day === other.day && one.slot === other.slot;

/** All weekly meetings that make up the class, wherever it still stands at the same time: what a student calls every week. */
export function getAllWeeks(courses: readonly DisplayCourse[], meeting: DisplayCourse): DisplayCourse[] {
  const others = courses.filter((one) => one.id !== meeting.id && isSameClass(one, meeting));
  const { startWeek: week, endWeek } = meeting;
  // One that was moved by itself before takes those along that it was parted from: they lack its week.
  const left =
    week === endWeek &&
    others.find(
      (one) =>
        one.startWeek < one.endWeek &&
        isInWeekRange({ ...one, startWeek: one.startWeek - 2, endWeek: one.endWeek + 2 }, week) &&
        !others.some((part) => isSameTime(part, one) && isInWeekRange(part, week)),
    );
  const isPart = (one: DisplayCourse) => isSameTime(one, meeting) || (left && isSameTime(one, left));
  return [meeting, ...others.filter((one) => isPart(one) && !shareWeek(one, meeting))];
}

/**
 * The weekly meeting that a card stands for in a week. A move before this one may have given the class of that week an id
 * of its own since the card was lifted. None for a card of another week.
 */
export const findMeeting = (
  courses: readonly DisplayCourse[],
  { course, week }: Pick<PendingMove, 'course' | 'week'>,
): DisplayCourse | undefined => {
  const inWeek = courses.filter((one) => isInWeekRange(one, week));
  return inWeek.find(({ id }) => id === course.id) ?? inWeek.find((one) => isSameClass(one, course) && isSameTime(one, course));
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
