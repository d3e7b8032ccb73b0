import { translate } from '@/i18n/lookup';
import { path } from '@/utils/http/path';
import { LONG_WORK } from '@/utils/http/config';
import { request, RequestError, type RequestOptions } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { accountNumber } from '@/utils/http/session';
import type { StreamEventCallback } from '@/utils/http/stream';
import type { StandardImport } from '@/utils/import/standard-import';
import type { DisplaySettings } from '@/utils/timetable/display-settings';
import { getId } from '@/utils/timetable/rows';
import { getTerm } from '@/utils/timetable/terms';
import type { GradeResult } from './grades';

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

type NewTable = Required<Pick<ScheduleTable, 'tableName' | 'semester' | 'schoolYear' | 'startDate' | 'maxWeek' | 'isDefault'>>;

type TableFields = Partial<Pick<ScheduleTable, 'tableName' | 'semester' | 'startDate' | 'weekStartsOn' | 'maxWeek'>>;

type NewCourse = Required<Omit<Course, keyof Identified>>;

type NewSchedule = Omit<CourseSchedule, keyof Identified>;

/** Where a class is moved to; times are `null` unless the class has its own. */
export interface AdjustmentFields {
  tableId: string;
  sourceScheduleId: string;
  originalDate: string;
  targetDate: string;
  startNode: number;
  step: number;
  room: string;
  teacher: string;
  ownTime: boolean;
  startTime: string | null;
  endTime: string | null;
}

/** One class of a whole day that is moved; with an id, an earlier move is changed. */
type AdjustmentItem = Omit<AdjustmentFields, 'tableId'> & { adjustmentId?: string };

/** Where a school page, a file or a picture came from; the server reads it better when it knows. */
interface ParseSource {
  school_id?: string;
  educational_system_url?: string;
  educational_system_id?: string;
}

type Parsed = StandardImport | undefined;

interface ParsedPage extends ParseSource {
  html?: string;
  /** What a script found in the page; it stands in for the page's HTML. */
  injectionResult?: unknown;
  feature_parse_rule_id?: string;
}

export interface IcsExportOptions {
  calendarName?: string;
  remind?: boolean;
  remindMinutes?: number;
  remindSecond?: boolean;
  remindSecondMinutes?: number;
}

/** A whole timetable at once. */
const SAVING = { timeout: 60_000 };

export const scheduleApi = {
  createTable: (table: NewTable) => request.post<ScheduleTable>('/api/schedule/tables', table),
  getTables: (includeDeleted = false, options?: RequestOptions) =>
    request.get<ScheduleTable[]>('/api/schedule/tables', {
      ...options,
      params: { ...options?.params, includeDeleted: String(includeDeleted) },
    }),
  getTableById: (id: string) => request.get<ScheduleTable>(path`/api/schedule/tables/${id}`),
  updateTable: (id: string, fields: TableFields) => request.put(path`/api/schedule/tables/${id}`, fields),
  deleteTable: (id: string) => request.delete(path`/api/schedule/tables/${id}`),
  /** The first table becomes the default one. */
  reorderTables: (orderedIds: string[]) =>
    request.post<{ orderedIds?: string[] }>('/api/schedule/tables/reorder', { orderedIds }),
  getOrCreateDefaultTable,
  createTermTable,

  addCourse: (course: NewCourse) => request.post<Course>('/api/schedule/courses', course),
  getCourses: (tableId: string) => request.get<Course[]>('/api/schedule/courses', { params: { tableId } }),
  updateCourse: (id: string, fields: Partial<Course>) => request.put(path`/api/schedule/courses/${id}`, fields),
  deleteCourse: (id: string) => request.delete(path`/api/schedule/courses/${id}`),

  addSchedule: (rule: NewSchedule) => request.post<CourseSchedule>('/api/schedule/schedules', rule),
  getSchedules: (tableId: string, day?: number) =>
    request.get<CourseSchedule[]>('/api/schedule/schedules', { params: { tableId, day } }),
  updateSchedule: (id: string, fields: Partial<CourseSchedule>) =>
    request.put(path`/api/schedule/schedules/${id}`, fields),
  /** Answers with the meetings that are left of it: that of the moved week, and those before and after. */
  moveScheduleForWeek: (id: string, move: { applyWeek: number; day: number; startNode: number }) =>
    request.post<CourseSchedule[] | undefined>(path`/api/schedule/schedules/${id}/move-week`, move),
  deleteSchedule: (id: string) => request.delete(path`/api/schedule/schedules/${id}`),

  getAdjustments: (tableId: string) =>
    request.get<ScheduleAdjustment[]>('/api/schedule/adjustments', { params: { tableId } }),
  createAdjustment: (adjustment: AdjustmentFields) =>
    request.post<ScheduleAdjustment>('/api/schedule/adjustments', adjustment),
  saveAdjustmentBatch: (tableId: string, items: AdjustmentItem[]) =>
    request.post<ScheduleAdjustment[]>('/api/schedule/adjustments/batch', { tableId, items }),
  updateAdjustment: (id: string, adjustment: AdjustmentFields) =>
    request.put(path`/api/schedule/adjustments/${id}`, adjustment),
  deleteAdjustment: (id: string) => request.delete(path`/api/schedule/adjustments/${id}`),

  getConfig: (tableId: string, options?: RequestOptions) =>
    request.get<TableConfig>('/api/schedule/config', { ...options, params: { tableId } }),
  updateConfig: (tableId: string, fields: TableConfig) => request.put('/api/schedule/config', { ...fields, tableId }),
  resetConfig: (tableId: string) => request.post('/api/schedule/config/reset', { tableId }),

  getFullSchedule: (tableId: string, options?: RequestOptions) =>
    request.get<FullSchedule>('/api/schedule/full', { ...options, params: { ...options?.params, tableId } }),
  createShareCode: (tableId: string) => request.post<{ shareCode?: string }>('/api/schedule/share-code', { tableId }),
  importByShareCode: (code: string) =>
    request.post<{ tableId?: string }>('/api/schedule/share-code/import', { code: code.trim() }),

  parseCourseHtml: (page: ParsedPage & { allow_ai_fallback?: boolean }, onEvent?: StreamEventCallback) =>
    request.postWithSSE<Parsed>('/api/parse/course-html', pageBody(page), onEvent),
  parseGradeHtml: (page: ParsedPage) =>
    request.post<GradeResult | undefined>('/api/parse/grade-html', pageBody(page), { timeout: LONG_WORK }),
  /** The file in Base64. */
  parseCourseExcel: (excel: ParseSource & { file: string; fileName: string }, onEvent?: StreamEventCallback) =>
    request.postWithSSE<Parsed>('/api/parse/course-excel', withoutEmpty(excel), onEvent),
  /** The picture in Base64. */
  parseCourseImage: (picture: ParseSource & { image: string }, onEvent?: StreamEventCallback) =>
    request.postWithSSE<Parsed>('/api/parse/course-image', withoutEmpty(picture), onEvent),
  saveParseResult: (courseData: unknown, tableName = '导入的课表', extra?: Record<string, unknown>) =>
    request.post<{ tableId?: string; coursesCount?: number }>(
      '/api/parse/save',
      { courseData, tableName, ...extra },
      SAVING,
    ),
  importAsNewTable: (table: Record<string, unknown>) =>
    request.post<{ tableId?: string; coursesCount?: number }>('/api/schedule/import-as-new-table', table, SAVING),

  exportICS,
  /** Without a token the server forgets the one it has. */
  saveLiveActivityToken: (pushToken = '', tableId = '') =>
    request.post('/api/schedule/live-activity-token', { pushToken, tableId }),
  savePushToStartToken: (pushToken = '', tableId = '') =>
    request.post('/api/schedule/push-to-start-token', { pushToken, tableId }),
};

/** The account's tables. An answer without a list doesn't say that there are none. */
export async function getTableList(options?: RequestOptions): Promise<ScheduleTable[]> {
  const { data } = await saved(scheduleApi.getTables(false, options));
  if (!Array.isArray(data)) throw new RequestError(translate('server.request.serverErrorRetry'));
  return data;
}

/** Two parts of the app may find an account without a table at once; it still gets only one. */
const creations = new Map<number, Promise<ScheduleTable>>();

/** The account's default table. An account without any gets one for the current term. */
async function getOrCreateDefaultTable(options?: RequestOptions): Promise<ScheduleTable> {
  const account = accountNumber();
  const tables = await getTableList(options);
  if (tables.length > 0) return tables.find((table) => table.isDefault) ?? tables[0];
  const creation = creations.get(account) ?? createTermTable(true).finally(() => creations.delete(account));
  creations.set(account, creation);
  return creation;
}

/** A table for the current term, named in the student's language. */
async function createTermTable(isDefault: boolean): Promise<ScheduleTable> {
  const { term, schoolYear, startDate } = getTerm(new Date());
  const tableName = translate('schedule.mySchedule');
  const semester = translate(term === 1 ? 'schedule.firstSemester' : 'schedule.secondSemester');
  const { data } = await saved(
    scheduleApi.createTable({
      tableName,
      semester: translate('schedule.semesterOfYear', { schoolYear, semester }),
      schoolYear,
      startDate,
      maxWeek: 20,
      isDefault,
    }),
  );
  if (!data || !getId(data)) throw new Error(translate('schedule.settings.createdTableMissing'));
  return { ...data, tableName: data.tableName || tableName };
}

/** The table as a calendar file's text. */
async function exportICS(tableId: string, { calendarName, remind, remindSecond, ...minutes }: IcsExportOptions = {}) {
  const params = {
    tableId,
    calendarName: calendarName || undefined,
    remind: remind?.toString(),
    remindSecond: remindSecond?.toString(),
    ...minutes,
  };
  const calendar: unknown = await saved(request.get('/api/schedule/export/ics', { params, responseType: 'text' }));
  if (typeof calendar !== 'string' || !calendar.includes('BEGIN:VCALENDAR')) throw new Error(translate('schedule.exportFileInvalid'));
  return calendar;
}

/** A rule that found nothing leaves an empty text in place of the page. */
const pageBody = ({ html = '', ...page }: ParsedPage) =>
  page.injectionResult == null ? { html, ...withoutEmpty(page) } : withoutEmpty(page);

const withoutEmpty = (body: object) =>
  Object.fromEntries(Object.entries(body).filter(([, value]) => value !== '' && value != null));
