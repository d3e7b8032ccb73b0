import type { TextKey } from '@/i18n/texts';
import { computeActualCurrentWeek, getSemesterWeekStatus, parseLocalDateString } from '@/utils/timetable/weeks';
import { getDaysOfMonth } from './calendar';
import { countDoneThisWeek, countDoneToday, type HomeCourse, type HomeTable, type TableWeeks } from './day-courses';

export interface ProgressFigure {
  label: TextKey;
  value: string;
}

interface ProgressInput {
  /** The weeks of the current table. */
  weeks: TableWeeks;
  todayCourses: readonly HomeCourse[];
  /** The tables whose week is counted. */
  tables: readonly HomeTable[];
  today: string;
  minute: number;
}

const percent = (part: number, whole: number): string => `${Math.min(100, Math.max(0, Math.round((part / whole) * 100)))}%`;

/** Whoever has no classes is done with them. */
const share = ({ done, all }: { done: number; all: number }): string => (all > 0 ? percent(done, all) : '100%');

/** How far the day, the month and the classes have come. */
export function getProgressFigures({ weeks, todayCourses, tables, today, minute }: ProgressInput): ProgressFigure[] {
  const { startDate, weekStartsOn, maxWeek } = weeks;
  const date = parseLocalDateString(today)!;
  const isRunning = getSemesterWeekStatus(startDate, maxWeek || 20, weekStartsOn, date) === 'normal';
  const week = computeActualCurrentWeek(startDate, maxWeek || 20, weekStartsOn, date);
  return [
    { label: 'home.currentWeek', value: isRunning ? String(week) : '--' },
    { label: 'home.dayProgress', value: percent(minute, 24 * 60) },
    { label: 'home.monthProgress', value: percent(date.getDate(), getDaysOfMonth(date)) },
    { label: 'home.dayCourseProgress', value: share(countDoneToday(todayCourses, minute)) },
    { label: 'home.weekCourseProgress', value: share(countDoneThisWeek(tables, today, minute)) },
  ];
}
