import type { TimeNode, WeekType } from '@/api/schedule';
import { PARSED_SCHEDULE_COURSE_COLORS } from '@/utils/timetable/defaults';
import type { ImportCourse, ImportCourseSchedule, ImportScheduleConfig, StandardImport } from './standard-import';

interface Weeks {
  startWeek?: number | null;
  endWeek?: number | null;
  type?: WeekType;
}

/** A weekly meeting as a school's script tells it; schools name the same thing differently. */
interface PageCourse extends Weeks {
  courseName?: unknown;
  name?: unknown;
  sourceCourseId?: unknown;
  courseId?: unknown;
  courseCode?: unknown;
  kch_id?: unknown;
  kch?: unknown;
  teacher?: string;
  note?: string;
  week?: Weeks | null;
  weeks?: Weeks | null;
  room?: string;
  location?: string;
  classroom?: string;
  day?: number | null;
  startNode?: number | string | null;
  step?: number | string | null;
}

/** What a school's script gives. */
export interface PageParseResult {
  courses?: PageCourse[];
  config?: ImportScheduleConfig;
  scheduleConfig?: ImportScheduleConfig;
  timeNodes?: TimeNode[];
  note?: unknown;
  /** A picture of the timetable, in Base64. */
  imageBase64?: string;
  debug?: unknown;
}

/** A course keeps its colour by its name. Timetables that were saved long ago depend on this very sum. */
export function generateCourseColor(courseName: string): string {
  let sum = 0;
  for (let at = 0; at < courseName.length; at++) sum = courseName.charCodeAt(at) + ((sum << 5) - sum);
  return PARSED_SCHEDULE_COURSE_COLORS[Math.abs(sum) % PARSED_SCHEDULE_COURSE_COLORS.length];
}

/** The result of a school's script as a timetable, without the server's help. */
export function convertAIResultToStandardFormat(result: PageParseResult): StandardImport {
  const courseList: ImportCourse[] = [];
  const courseSchedules: ImportCourseSchedule[] = [];
  const ids = new Map<string, number>();

  for (const entry of result.courses ?? []) {
    const courseName = nameOf(entry);
    if (!courseName) continue;
    const sourceId = String(
      entry.sourceCourseId ?? entry.courseId ?? entry.courseCode ?? entry.kch_id ?? entry.kch ?? '',
    ).trim();
    const key = sourceId ? `source:${sourceId}` : `name:${courseName}`;
    const id = ids.get(key) ?? ids.size + 1;
    const teacher = entry.teacher || '';
    if (!ids.has(key)) {
      ids.set(key, id);
      const color = generateCourseColor(courseName);
      courseList.push({ id, courseName, color, credit: 0, teacher, note: entry.note || '' });
    }

    const weeks = [entry.week, entry.weeks].find(isRecord) ?? entry;
    courseSchedules.push({
      id,
      day: entry.day ?? 1,
      startNode: entry.startNode ?? 1,
      step: entry.step ?? 2,
      startWeek: weeks.startWeek ?? 1,
      endWeek: weeks.endWeek ?? 16,
      type: weeks.type === undefined ? 0 : weeks.type,
      room: entry.room || entry.location || entry.classroom || '',
      teacher,
    });
  }

  const config = result.config ?? result.scheduleConfig ?? {};
  const note = textOf(typeof config.note === 'string' ? config.note : result.note);
  const timeNodes = [result.timeNodes, config.timeNodes].find((nodes) => nodes?.length);
  return {
    scheduleConfig: {
      startDate: config.startDate || '',
      maxWeek: config.maxWeek ?? 20,
      tableName: config.tableName || '我的课表',
      semester: config.semester || '',
      ...(note && { note }),
      ...(timeNodes && { timeNodes }),
    },
    courseList,
    courseSchedules,
  };
}

const isRecord = (value: Weeks | null | undefined): value is Weeks => typeof value === 'object' && value !== null;

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

const nameOf = ({ courseName, name }: PageCourse) => textOf(courseName || name).replace(/\s+/g, ' ');
