import type { ScheduleTable, TableConfig, TimeNode } from '@/api/schedule';
import { clearTimetableWidgetData } from '@/modules/timetable-widgets';
import { stored } from '@/utils/storage/stored';
import type { CourseEntry } from './timetable/courses';
import { forgetCurrentTable } from './timetable/current-table';
import { getDefaultTimeNodes, parseTimeNodesToSlots, type CourseRows, type TimeSlot } from './timetable/periods';
import { getId, soundCount } from './timetable/rows';
import type { TableListItem } from './timetable/table-list';
import { DEFAULT_WEEK_STARTS_ON, formatDate } from './timetable/weeks';

/** A table's name and calendar. */
export interface TableMeta {
  tableId: string;
  tableName: string;
  semester: string;
  schoolYear: string;
  startDate: string;
  weekStartsOn: number;
  maxWeek: number;
}

/** Everything a screen knows about the table it shows. */
export type ScheduleViewConfig = Partial<TableMeta> & Omit<TableConfig, 'tableId' | 'timeNodes'>;

/** A table with all that meets in it: what the server says, joined for the screens. */
export interface Timetable {
  tableId: string;
  scheduleConfig: ScheduleViewConfig;
  courses: CourseEntry[];
  timeNodes: TimeNode[];
}

export interface CachedTimetable extends Timetable {
  timestamp: number;
}

export interface CachedTableMeta extends TableDetails {
  timestamp: number;
}

/** A table's settings on this phone. */
export type LocalTableSettings = Omit<TableConfig, 'tableId'> & Partial<Omit<TableMeta, 'tableId'>>;

/** What a student calls a table and when its weeks begin. */
export type TableDetails = Omit<TableMeta, 'tableId' | 'schoolYear'>;

const DETAILS = ['tableName', 'semester', 'startDate', 'weekStartsOn', 'maxWeek'] as const satisfies (keyof TableDetails)[];

export const pickTableDetails = (fields: Partial<TableDetails>): Partial<TableDetails> =>
  Object.fromEntries(DETAILS.filter((key) => fields[key] !== undefined).map((key) => [key, fields[key]]));

export const toTableMeta = (table: ScheduleTable): TableMeta => ({
  tableId: getId(table),
  tableName: table.tableName ?? '',
  semester: table.semester ?? '',
  schoolYear: table.schoolYear ?? '',
  startDate: formatDate(table.startDate),
  weekStartsOn: Number(table.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON) || 0,
  maxWeek: soundCount(table.maxWeek, 20),
});

/*
 * Loads, widgets, notes and moves work on a table's copy side by side. Every question to the server and every change is
 * numbered here, so that no answer lies over a change that it doesn't know of.
 */
let newest = 0;
const changes = new Map<string, number>();
let lastClearing = 0;

/** Begins a question to the server about a table. Its answer counts only while nothing newer is known. */
export function askAbout(tableId: string) {
  const number = ++newest;
  return {
    isUpToDate: () => number > Math.max(changes.get(tableId) ?? 0, lastClearing),
    /** The account has left this phone; the answer is nobody's business any more. */
    isOver: () => number < lastClearing,
    /** From here on, answers to older questions are out of date. */
    settle: () => void changes.set(tableId, number),
  };
}

/** From here on, every answer that is still on its way is out of date. */
export const noteChange = (tableId: string) => void changes.set(tableId, ++newest);

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);
const isListOfRecords = (value: unknown) => Array.isArray(value) && value.every(isRecord);

/** A copy of another shape, from an older version or a broken store, counts as none. */
async function readCopy(tableId: string): Promise<CachedTimetable | null> {
  const copy = await stored.timetable(tableId).get();
  const isWhole =
    isRecord(copy) &&
    isListOfRecords(copy?.courses) &&
    isRecord(copy?.scheduleConfig ?? {}) &&
    isListOfRecords(copy?.timeNodes ?? []);
  return isWhole ? copy : null;
}

/** What a student has changed of a table that the server hasn't taken yet. `timetable/unsent.ts` keeps and sends it. */
export const readUnsent = async (tableId: string): Promise<LocalTableSettings> =>
  (await stored.unsent.get())?.tables?.[tableId] ?? {};

/** It lies over all that the server has said. */
export async function withUnsent(timetable: Timetable): Promise<Timetable> {
  const { timeNodes, ...fields } = await readUnsent(timetable.tableId);
  return {
    ...timetable,
    scheduleConfig: { ...timetable.scheduleConfig, ...fields },
    timeNodes: chooseTimeNodes(timeNodes, timetable.timeNodes),
  };
}

/** The table as this phone last saw it, with the settings changed here since. */
export async function readTimetable(tableId: string): Promise<Timetable | null> {
  const [copy, settings, meta] = await Promise.all([
    readCopy(tableId),
    stored.tableSettings(tableId).get(),
    stored.tableMeta(tableId).get(),
  ]);
  if (!copy) return null;
  const { timeNodes, ...details } = settings ?? {};
  // Written with every load and every edit, so that no older name or start date comes back.
  const { timestamp, ...newestDetails } = meta ?? {};
  return withUnsent({
    tableId: copy.tableId || tableId,
    scheduleConfig: { ...copy.scheduleConfig, ...details, ...newestDetails },
    courses: copy.courses,
    timeNodes: chooseTimeNodes(copy.timeNodes, timeNodes),
  });
}

/** Keeps a table as the server gave it. */
export async function keepTimetable(timetable: Timetable): Promise<void> {
  const { tableId, scheduleConfig } = timetable;
  await Promise.all([
    stored.timetable(tableId).set({ ...timetable, timestamp: Date.now() }),
    stored.tableMeta(tableId).set(toCachedMeta(scheduleConfig)),
  ]);
}

const toCachedMeta = (details: Partial<TableMeta>): CachedTableMeta => ({
  tableName: details.tableName ?? '',
  semester: details.semester ?? '',
  startDate: details.startDate ?? '',
  weekStartsOn: details.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
  maxWeek: details.maxWeek || 20,
  timestamp: Date.now(),
});

async function changeCopy(tableId: string, change: (copy: CachedTimetable) => CachedTimetable): Promise<void> {
  noteChange(tableId);
  if (await readCopy(tableId)) await stored.timetable(tableId).update((copy) => change(copy!));
}

/** Does to the copy what the server has agreed to do with the table. */
export const changeCourses = (tableId: string, change: (courses: CourseEntry[]) => CourseEntry[]): Promise<void> =>
  changeCopy(tableId, (copy) => ({ ...copy, courses: change(copy.courses) }));

/** The server has no such table any more. */
export async function forgetTimetable(tableId: string): Promise<void> {
  noteChange(tableId);
  await Promise.all([stored.timetable, stored.tableMeta, stored.tableSettings].map((slot) => slot(tableId).remove()));
}

/** Lays a writer's fields over a table's settings on this phone; the others' fields stay. */
export function mergeTableSettings(tableId: string, fields: LocalTableSettings): Promise<void> {
  noteChange(tableId);
  return stored.tableSettings(tableId).update((settings) => ({ ...settings, ...fields }));
}

/** The same for what the server has taken from this phone: nothing of the copy says otherwise any more. */
export async function changeTableSettings(tableId: string, fields: LocalTableSettings): Promise<void> {
  await mergeTableSettings(tableId, fields);
  const { timeNodes } = fields;
  if (timeNodes) await changeCopy(tableId, (copy) => ({ ...copy, timeNodes }));
  const details = pickTableDetails(fields);
  if (Object.keys(details).length > 0) {
    await stored.tableMeta(tableId).update((meta) => toCachedMeta({ ...meta, ...details }));
  }
}

/** In the list of tables on this phone. */
export async function renameTable(tableId: string, tableName: string | undefined): Promise<void> {
  if (!tableName) return;
  const rename = (table: TableListItem) => (table.id === tableId ? { ...table, tableName } : table);
  await stored.scheduleTableList.update((tables) => (tables ?? []).map(rename));
}

/** Tells the Schedule tab and Home that a table has changed. */
export async function markTimetableChanged(): Promise<void> {
  await Promise.all([stored.shouldRefreshSchedule.set('true'), stored.shouldRefreshHome.set('true')]);
}

const hasTimes = (node: TimeNode) => typeof node.startTime === 'string' && typeof node.endTime === 'string';

/** Whether a list holds class periods, each with its times. */
export const areTimeNodes = (nodes: TimeNode[] | null | undefined): nodes is TimeNode[] =>
  isListOfRecords(nodes) && !!nodes?.length && nodes.every(hasTimes);

/** The first list that does, else the built-in ones. */
export const chooseTimeNodes = (...lists: (TimeNode[] | null | undefined)[]): TimeNode[] =>
  lists.find(areTimeNodes) ?? getDefaultTimeNodes();

/** Versions of the app that knew one timetable alone kept its class periods here. */
async function loadTimeNodesFromStorage(): Promise<TimeNode[] | null> {
  const nodes = await stored.timeTableConfig.get().then(
    (config) => config?.timeNodes,
    () => null,
  );
  return Array.isArray(nodes) && nodes.length > 0 ? nodes : null;
}

export async function loadTimeSlotsFromStorage(courses?: CourseRows): Promise<TimeSlot[] | null> {
  const nodes = await loadTimeNodesFromStorage();
  return nodes && parseTimeNodesToSlots(nodes, courses);
}

export const resolveTimeNodes = async (nodes: TimeNode[] | null | undefined): Promise<TimeNode[]> =>
  chooseTimeNodes(nodes, await loadTimeNodesFromStorage());

/** The account leaves this phone: no timetable of it is in sight any more, and no answer on its way brings one back. */
export async function forgetTimetables(): Promise<void> {
  lastClearing = ++newest;
  forgetCurrentTable();
  await clearTimetableWidgetData();
}
