import AsyncStorage from '@react-native-async-storage/async-storage';
import type { ScheduleTable, TableConfig, TimeNode } from '@/api/schedule';
import { clearTimetableWidgetData } from '@/modules/timetable-widgets';
import { stored } from '@/utils/storage/stored';
import type { CourseEntry } from './timetable/courses';
import { getDefaultTimeNodes, parseTimeNodesToSlots, type CourseRows, type TimeSlot } from './timetable/periods';
import { getId } from './timetable/rows';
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

export interface CachedTableMeta extends Omit<TableMeta, 'tableId' | 'schoolYear'> {
  timestamp: number;
}

/** A table's settings on this phone. */
export type LocalTableSettings = Omit<TableConfig, 'tableId'> & Partial<Omit<TableMeta, 'tableId'>>;

export const toTableMeta = (table: ScheduleTable): TableMeta => ({
  tableId: getId(table),
  tableName: table.tableName ?? '',
  semester: table.semester ?? '',
  schoolYear: table.schoolYear ?? '',
  startDate: formatDate(table.startDate),
  weekStartsOn: table.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
  maxWeek: table.maxWeek || 20,
});

/** The table as this phone last saw it, with the settings changed here since. */
export async function readTimetable(tableId: string): Promise<Timetable | null> {
  const [copy, settings, meta] = await Promise.all([
    stored.timetable(tableId).get(),
    stored.tableSettings(tableId).get(),
    stored.tableMeta(tableId).get(),
  ]);
  if (!copy) return null;
  const { timeNodes, ...details } = settings ?? {};
  // Written with every load and every edit, so that no older name or start date comes back.
  const { timestamp, ...newest } = meta ?? {};
  return {
    tableId: copy.tableId || tableId,
    scheduleConfig: { ...copy.scheduleConfig, ...details, ...newest },
    courses: copy.courses ?? [],
    timeNodes: chooseTimeNodes(copy.timeNodes, timeNodes),
  };
}

/** Keeps a table as the server gave it. */
export async function keepTimetable(timetable: Timetable): Promise<void> {
  const { tableId, scheduleConfig } = timetable;
  const timestamp = Date.now();
  await stored.timetable(tableId).set({ ...timetable, timestamp });
  await stored.tableMeta(tableId).set({
    tableName: scheduleConfig.tableName ?? '',
    semester: scheduleConfig.semester ?? '',
    startDate: scheduleConfig.startDate ?? '',
    weekStartsOn: scheduleConfig.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
    maxWeek: scheduleConfig.maxWeek || 20,
    timestamp,
  });
}

/** Lays a writer's fields over a table's settings on this phone; the others' fields stay. */
export const mergeTableSettings = (tableId: string, fields: LocalTableSettings): Promise<void> =>
  stored.tableSettings(tableId).update((settings) => ({ ...settings, ...fields }));

/** Tells the Schedule tab and Home that a table has changed. */
export async function markTimetableChanged(): Promise<void> {
  await Promise.all([stored.shouldRefreshSchedule.set('true'), stored.shouldRefreshHome.set('true')]);
}

/** The first list that holds any class periods, else the built-in ones. */
export const chooseTimeNodes = (...lists: (TimeNode[] | null | undefined)[]): TimeNode[] =>
  lists.find((nodes) => Array.isArray(nodes) && nodes.length > 0) ?? getDefaultTimeNodes();

export async function loadTimeNodesFromStorage(): Promise<TimeNode[] | null> {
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

/** Removes this phone's copies of every timetable. Never fails. */
export async function clearScheduleStorage(): Promise<void> {
  try {
    const keys = await AsyncStorage.getAllKeys();
    await AsyncStorage.multiRemove(
      keys.filter((key) => /^(currentTableId|defaultTableId)$|^schedule(Config|Data|Meta|Unsent)_/.test(key)),
    );
  } catch (error) {
    console.warn('clearScheduleStorage failed:', error);
  }
  await clearTimetableWidgetData();
}
