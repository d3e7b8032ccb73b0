import type { CourseEntry } from './courses';
import { splitAtWeek } from './meetings';
import { getWeekday1To7FromDate } from './weeks';

/*
 * What the server does with a change, done to this phone's copy: the student sees it even when the table can't be
 * loaded anew.
 */

type Change = (courses: CourseEntry[]) => CourseEntry[];

/** Moves a weekly meeting, in one week alone or in all of them. */
export const moveMeeting =
  (id: string, place: Pick<CourseEntry, 'day' | 'startNode'>, week?: number): Change =>
  (courses) =>
    courses.flatMap((course) => {
      if (course.id !== id) return [course];
      if (week === undefined) return [{ ...course, ...place }];
      return splitAtWeek(course, week, place).map((part, at) => (at ? { ...part, id: `${id}_${at}` } : part));
    });

/** Gives courses other colours, by their ids. */
export const recolorCourses =
  (colors: ReadonlyMap<string, string>): Change =>
  (courses) =>
    courses.map((course) => ({ ...course, color: colors.get(course.courseId ?? '') ?? course.color }));

/** Gives a course other meetings. Its classes that were moved stay where they went, as long as their meeting is there. */
export const replaceCourse =
  (courseId: string, meetings: readonly CourseEntry[]): Change =>
  (courses) => {
    const [course] = meetings;
    const moved = courses.filter(
      (one) => one.courseId === courseId && one.isAdjustment && meetings.some(({ id }) => id === one.sourceScheduleId),
    );
    return [
      ...courses.filter((one) => one.courseId !== courseId),
      ...meetings.map((meeting) => ({
        ...meeting,
        excludedDates: courses.find(({ id }) => id === meeting.id)?.excludedDates ?? [],
      })),
      ...moved.map((one) => ({ ...one, courseName: course.courseName, color: course.color, note: course.note })),
    ];
  };

/** One class of a weekly meeting on the day to which it was moved. */
type MovedClass = Pick<CourseEntry, 'startNode' | 'step' | 'room' | 'teacher' | 'ownTime'> & {
  adjustmentId?: string;
  sourceScheduleId: string;
  originalDate: string;
  targetDate: string;
  startTime?: string | null;
  endTime?: string | null;
};

export const moveClasses =
  (classes: readonly MovedClass[]): Change =>
  (courses) =>
    classes.reduce((changed, { targetDate, startTime, endTime, ...moved }) => {
      const { sourceScheduleId, originalDate } = moved;
      const isMoved = (course: CourseEntry) =>
        course.isAdjustment && course.sourceScheduleId === sourceScheduleId && course.originalDate === originalDate;
      const source = changed.find(({ id }) => id === sourceScheduleId);
      const earlier = changed.find(isMoved);
      if (!source) return changed;
      return [
        ...changed
          .filter((course) => !isMoved(course))
          .map((course) =>
            course === source
              ? { ...course, excludedDates: [...new Set([...(course.excludedDates ?? []), originalDate])] }
              : course,
          ),
        {
          ...source,
          ...moved,
          id: earlier?.id ?? `adjustment_${sourceScheduleId}_${originalDate}`,
          adjustmentId: moved.adjustmentId ?? earlier?.adjustmentId,
          day: getWeekday1To7FromDate(targetDate),
          startTime: startTime ?? undefined,
          endTime: endTime ?? undefined,
          specificDate: targetDate,
          excludedDates: [],
          isAdjustment: true,
        },
      ];
    }, courses);

/** A moved class returns to its own day. */
export const returnClass =
  (adjustmentId: string): Change =>
  (courses) => {
    const moved = courses.find((course) => course.adjustmentId === adjustmentId);
    if (!moved) return courses;
    return courses
      .filter((course) => course !== moved)
      .map((course) =>
        course.id === moved.sourceScheduleId
          ? { ...course, excludedDates: course.excludedDates?.filter((date) => date !== moved.originalDate) }
          : course,
      );
  };
