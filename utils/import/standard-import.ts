import type { TableConfig, TimeNode, WeekType } from '@/api/schedule';

/** Ties a weekly meeting to its course within one import; 3 and "3" are the same key. */
export type ImportKey = string | number;

/** The table's name and calendar, and whatever display settings the source knows. */
export interface ImportScheduleConfig extends Omit<TableConfig, 'tableId'> {
  tableName?: string;
  semester?: string;
  /** "2025-2026" */
  schoolYear?: string;
  /** Any day of week 1 as "2025-09-01"; empty when the source has none. */
  startDate?: string;
  maxWeek?: number | null;
  /** 0 Sunday to 6 Saturday. */
  weekStartsOn?: number | null;
}

export interface ImportCourse {
  id?: ImportKey | null;
  _id?: ImportKey | null;
  courseId?: ImportKey | null;
  courseName?: string;
  name?: string;
  color?: string;
  credit?: number;
  teacher?: string;
  note?: string;
  location?: string;
  room?: string;
}

/** A weekly meeting of a course. */
export interface ImportCourseSchedule {
  /** The course's key. */
  id?: ImportKey | null;
  courseId?: ImportKey | null;
  courseName?: string;
  /** 1 Monday to 7 Sunday. */
  day: number;
  /** The first class period, counted from 1; some sources write numbers as text. */
  startNode: number | string;
  step: number | string;
  startWeek: number;
  endWeek: number;
  type: WeekType;
  room?: string;
  teacher?: string;
  /** Where the source tells clock times in place of periods. */
  ownTime?: boolean;
  startTime?: string | null;
  endTime?: string | null;
}

/**
 * A timetable on its way into the app, whatever it was read from. The sources name some fields differently: read the
 * lists through `coursesOf` and `meetingsOf`, and the keys through `courseKey` and `meetingKey`.
 */
export interface StandardImport {
  scheduleConfig?: ImportScheduleConfig | null;
  courseList?: ImportCourse[] | null;
  courses?: ImportCourse[] | null;
  courseSchedules?: ImportCourseSchedule[] | null;
  schedules?: ImportCourseSchedule[] | null;
  timeNodes?: TimeNode[] | null;
}

interface CourseLists<Course> {
  courseList?: Course[] | null;
  courses?: Course[] | null;
}

interface MeetingLists<Meeting> {
  courseSchedules?: Meeting[] | null;
  schedules?: Meeting[] | null;
}

/** An empty `courseList` means that nothing was found, even beside filled `courses`. */
export const coursesOf = <Course>({ courseList, courses }: CourseLists<Course>): Course[] =>
  [courseList, courses].find(Array.isArray) ?? [];

/** The name under which the weekly meetings stand; here an empty list doesn't hide a filled one. */
export const meetingsField = ({ courseSchedules, schedules }: MeetingLists<unknown>) =>
  Array.isArray(courseSchedules) && (courseSchedules.length > 0 || !Array.isArray(schedules))
    ? 'courseSchedules'
    : 'schedules';

export function meetingsOf<Meeting>(timetable: MeetingLists<Meeting>): Meeting[] {
  const meetings = timetable[meetingsField(timetable)];
  return Array.isArray(meetings) ? meetings : [];
}

export const courseKey = ({ id, _id, courseId }: Pick<ImportCourse, 'id' | '_id' | 'courseId'>): string =>
  String(id ?? _id ?? courseId ?? '');

export const meetingKey = ({ id, courseId }: Pick<ImportCourseSchedule, 'id' | 'courseId'>): string =>
  String(id ?? courseId ?? '');
