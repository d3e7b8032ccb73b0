import type { DisplaySettings } from '@/utils/timetable/display-settings';

/** 0 every week, 1 odd weeks, 2 even weeks. */
export type WeekType = 0 | 1 | 2;

export type DayPeriod = 'morning' | 'afternoon' | 'evening';

/** One class period of a table, as it is stored and sent. */
export interface TimeNode {
  /** Counted from 1. */
  node: number;
  startTime: string;
  endTime: string;
  period?: DayPeriod;
}

/** The server names its records by `_id`, `id` or both. */
export interface Identified {
  _id?: string;
  id?: string;
}

export interface ScheduleTable extends Identified {
  tableName?: string;
  semester?: string;
  /** "2025-2026" */
  schoolYear?: string;
  startDate?: string;
  /** 0 Sunday to 6 Saturday. */
  weekStartsOn?: number | null;
  maxWeek?: number;
  isDefault?: boolean;
}

export interface Course extends Identified {
  tableId?: string;
  courseName?: string;
  color?: string;
  teacher?: string;
  credit?: number;
  note?: string;
}

/** A weekly meeting of a course. */
export interface CourseSchedule extends Identified {
  tableId?: string;
  courseId?: string | Course;
  /** 1 Monday to 7 Sunday. */
  day: number;
  /** The first class period, counted from 1. */
  startNode?: number;
  step?: number;
  startWeek?: number;
  endWeek?: number;
  type?: WeekType;
  room?: string;
  /** Empty when the course's own teacher holds this meeting too. */
  teacher?: string;
  /** The meeting has clock times of its own instead of class periods. */
  ownTime?: boolean;
  startTime?: string | null;
  endTime?: string | null;
}

/** One class of a weekly meeting, moved to another day. */
export interface ScheduleAdjustment extends Identified {
  tableId?: string;
  courseId?: string | Course;
  sourceScheduleId?: string | CourseSchedule;
  originalDate?: string;
  targetDate?: string;
  startNode?: number;
  step?: number;
  room?: string;
  teacher?: string;
  ownTime?: boolean;
  startTime?: string | null;
  endTime?: string | null;
}

/** What a table remembers on the server. Every writer sends only its own fields. */
export interface TableConfig extends Partial<DisplaySettings> {
  tableId?: string;
  note?: string;
  timeNodes?: TimeNode[];

  timeTableName?: string;
  classDuration?: number;
  shortBreak?: number;
  longBreak?: number;
  customDurationMode?: boolean;
  morningCount?: number;
  afternoonCount?: number;
  eveningCount?: number;
  morningStartTime?: string;
  afternoonStartTime?: string;
  eveningStartTime?: string;

  enableReminder?: boolean;
  reminderMinutes?: number;
  enableTomorrowReminder?: boolean;
  tomorrowReminderTime?: string;
  enablePushReminder?: boolean;
}

/** A whole table in one reply. */
export interface FullSchedule {
  table: ScheduleTable;
  courses: Course[];
  schedules: CourseSchedule[];
  adjustments: ScheduleAdjustment[];
  config?: TableConfig;
}
