import type { CourseSchedule } from '@/api/schedule';
import type { CourseEntry } from './courses';
import { splitAtWeek } from './meetings';
import { getId } from './rows';
import { isInWeekRange } from './visibility';
import {
  computeWeekForSpecificDate,
  getWeekday1To7FromDate,
  getWeekInGrid,
  moveWithinWeek,
  type TableCalendar,
} from './weeks';

/*
 * What the server does with a change, done to this phone's copy: the student sees it even when the table can't be
 * loaded anew.
 */

type Change = (courses: CourseEntry[]) => CourseEntry[];

type Place = Pick<CourseEntry, 'day' | 'startNode'>;

/** Moves a weekly meeting in all its weeks. Its classes that were moved by themselves before stay where they went. */
export const moveMeeting =
  (id: string, place: Place, { weekStartsOn }: TableCalendar): Change =>
  (courses) => {
    const from = courses.find((course) => course.id === id)?.day ?? place.day;
    const follow = (date: string) => moveWithinWeek(date, from, place.day, weekStartsOn);
    return courses.map((course) => {
      if (course.id === id) return { ...course, ...place, excludedDates: course.excludedDates?.map(follow) };
      if (course.sourceScheduleId !== id || !course.originalDate) return course;
      return { ...course, originalDate: follow(course.originalDate) };
    });
  };

/** Moves the class of one week alone; the meeting falls into `parts`, by whose ids the server knows them. */
export const moveWeek =
  (id: string, place: Place, week: number, parts: readonly CourseSchedule[], calendar: TableCalendar): Change =>
  (courses) => {
    const left = courses
      .filter((course) => course.id === id)
      .flatMap((course) => splitAtWeek(course, week, place))
      .map((part, at) => {
        const known = getId(parts.find(({ startWeek }) => startWeek === part.startWeek));
        return { ...part, id: known || (at ? `${id}_${at}` : id) };
      });
    return courses.flatMap((course) => {
      if (course.id === id) return left;
      if (course.sourceScheduleId !== id) return [course];
      const original = getWeekInGrid(course.originalDate, calendar);
      return [{ ...course, sourceScheduleId: left.find((part) => isInWeekRange(part, original))?.id ?? id }];
    });
  };

/** Gives courses other colours, by their ids. */
export const recolorCourses =
  (colors: ReadonlyMap<string, string>): Change =>
  (courses) =>
    courses.map((course) => ({ ...course, color: colors.get(course.courseId ?? '') ?? course.color }));

/** Gives a course other meetings. Its classes that were moved stay where they went, as long as their meeting is there. */
export const replaceCourse =
  (courseId: string, meetings: readonly CourseEntry[], calendar: TableCalendar): Change =>
  (before) => {
    const [course] = meetings;
    const courses = meetings.reduce((all, meeting) => moveMeeting(meeting.id, meeting, calendar)(all), before);
    const moved = courses.filter(
      (one) => one.courseId === courseId && one.isAdjustment && meetings.some(({ id }) => id === one.sourceScheduleId),
    );
    /** Also from another meeting at the same time, whose weeks this one may have taken over. */
    const movedAwayFrom = ({ day, startNode }: CourseEntry) =>
      courses
        .filter((one) => one.courseId === courseId && one.day === day && one.startNode === startNode)
        .flatMap(({ excludedDates }) => excludedDates ?? []);
    return [
      ...courses.filter((one) => one.courseId !== courseId),
      ...meetings.map((meeting) => ({ ...meeting, excludedDates: movedAwayFrom(meeting) })),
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
  (classes: readonly MovedClass[], calendar: TableCalendar): Change =>
  (courses) =>
    classes.reduce((changed, { targetDate, startTime, endTime, ...moved }) => {
      const { sourceScheduleId, originalDate } = moved;
      const isMoved = (course: CourseEntry) =>
        course.isAdjustment && course.sourceScheduleId === sourceScheduleId && course.originalDate === originalDate;
      const source = changed.find(({ id }) => id === sourceScheduleId);
      const earlier = changed.find(isMoved);
      if (!source) return changed;
      const week = computeWeekForSpecificDate(targetDate, calendar) || 1;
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
          startWeek: week,
          endWeek: week,
          type: 0,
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
