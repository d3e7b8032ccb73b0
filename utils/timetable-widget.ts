import { hasTimetableWidgets, startWidgetDelivery } from '@/modules/timetable-widgets';
import { tokenManager } from '@/utils/http/request';
import { readTimetable, type ScheduleViewConfig, type Timetable } from './schedule-storage';
import { stored } from './storage/stored';
import { loadBackgroundMedia } from './timetable/background-media';
import { convertCoursesData, getCourseTimeRange, type DisplayCourse } from './timetable/courses';
import { DEFAULT_TIME_SLOTS } from './timetable/defaults';
import type { DisplaySettings } from './timetable/display-settings';
import { findOrCreateCurrentTableId, loadTimetable } from './timetable/loading';
import { parseTimeNodesToSlots, type TimeSlot } from './timetable/periods';
import { DEFAULT_WEEK_STARTS_ON, getTableStart, toDateText } from './timetable/weeks';

/** The table settings that the widgets follow. */
const STYLE_KEYS = [
  'courseItemAlpha',
  'courseItemBorderRadius',
  'courseTextColor',
  'headerTextColor',
  'itemTextSize',
  'tableBackgroundType',
  'tableBackgroundColor',
  'tableBackgroundImage',
  'gradientPreset',
  'tableBackgroundAlpha',
  'showTeacher',
  'showRoom',
] as const satisfies (keyof DisplaySettings)[];

export interface WidgetCourseItem {
  name: string;
  teacher: string;
  /** The line under the name: the room, the teacher or both. */
  room: string;
  /** The room alone. */
  watchRoom: string;
  start: string;
  end: string;
  color: string;
  day: number;
  startWeek: number;
  endWeek: number;
  type: number;
  slot: number;
  span: number;
  specificDate?: string;
  excludedDates?: string[];
}

export interface WidgetTextScales {
  small: number;
  medium: number;
  week: number;
}

/** All that the widgets need to draw a table on any day without the app. */
export interface WidgetPayload extends Partial<Pick<DisplaySettings, (typeof STYLE_KEYS)[number]>> {
  tableName?: string;
  /** The first day of week 1. */
  semesterStartDate: string;
  weekStartsOn: number;
  maxWeek: number;
  timeSlots: Pick<TimeSlot, 'start' | 'end'>[];
  items: WidgetCourseItem[];
  widgetTextScales?: WidgetTextScales;
  widgetCornerRadius?: number;
}

/** A table as a screen shows it. */
export interface TimetableBundle {
  tableId?: string;
  scheduleConfig: ScheduleViewConfig;
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
}

/** The widgets' data of a table; nothing for a table that has no start date or no class periods. */
export function buildPayloadFromBundle({
  scheduleConfig,
  courses,
  timeSlots,
}: TimetableBundle): WidgetPayload | undefined {
  const { startDate, tableName, showRoom, showTeacher } = scheduleConfig;
  if (!startDate || timeSlots.length === 0) return undefined;
  const style = Object.fromEntries(STYLE_KEYS.map((key) => [key, scheduleConfig[key]]));
  return {
    tableName,
    semesterStartDate: toDateText(getTableStart(scheduleConfig)),
    weekStartsOn: scheduleConfig.weekStartsOn ?? DEFAULT_WEEK_STARTS_ON,
    maxWeek: scheduleConfig.maxWeek || 20,
    timeSlots: fillTimeSlots(timeSlots, courses),
    items: courses.map((course) => ({
      name: course.courseName,
      teacher: course.teacher,
      room: [showRoom !== false && course.room, showTeacher && course.teacher].filter(Boolean).join(' · '),
      watchRoom: course.room,
      ...(getCourseTimeRange(course, timeSlots) ?? { start: '', end: '' }),
      color: course.color,
      day: course.day,
      startWeek: course.startWeek,
      endWeek: course.endWeek,
      type: course.type,
      slot: course.slot,
      span: course.span,
      specificDate: course.specificDate,
      excludedDates: course.excludedDates,
    })),
    ...style,
  };
}

/** A row for every course. A row without times takes those of the built-in class periods. */
function fillTimeSlots(timeSlots: readonly TimeSlot[], courses: readonly DisplayCourse[]) {
  const rows = Math.max(timeSlots.length, ...courses.map(({ slot, span }) => slot + span));
  return Array.from({ length: rows }, (_, row) => {
    const own = timeSlots[row];
    const { start, end } = (own?.start || own?.end ? own : DEFAULT_TIME_SLOTS[row]) ?? { start: '', end: '' };
    return { start, end };
  });
}

/** A table as the phone or the server gave it, ready for the screens and the widgets. */
export function toBundle({ tableId, scheduleConfig, courses: entries, timeNodes }: Timetable): TimetableBundle {
  const courses = convertCoursesData(entries);
  return { tableId, scheduleConfig, courses, timeSlots: parseTimeNodesToSlots(timeNodes, courses) };
}

/** Brings the widgets up to date with a table. False when they couldn't be reached; never fails. */
export async function syncTimetableWidget(
  payload: WidgetPayload | undefined,
  tableId?: string,
  tableName?: string,
  deliver = startWidgetDelivery(),
): Promise<boolean> {
  if (!payload) return false;
  try {
    const [settings, widgetTextScales, widgetCornerRadius] = await Promise.all([
      tableId ? stored.tableSettings(tableId).get() : null,
      getTimetableWidgetTextScales(),
      getTimetableWidgetCornerRadius(),
    ]);
    const isMissing = (value: unknown) => value == null || value === '';
    const style = Object.fromEntries(
      STYLE_KEYS.map((key) => [key, isMissing(payload[key]) ? (settings?.[key] ?? payload[key]) : payload[key]]),
    );
    const data: WidgetPayload = { ...payload, ...style, widgetTextScales, widgetCornerRadius };
    const { tableBackgroundType, tableBackgroundImage } = data;
    if (tableBackgroundType === 'image' && /^\s*https?:\/\//i.test(tableBackgroundImage ?? '')) {
      data.tableBackgroundImage = await loadBackgroundMedia({
        mediaType: 'image',
        remoteUrl: tableBackgroundImage,
        tableId: tableId || 'default',
      });
    }
    const envelope = {
      tableId: tableId || 'default',
      tableName: tableName || '默认课表',
      syncToWatch: false,
      data,
    };
    return await deliver(JSON.stringify(envelope), tableId);
  } catch {
    return false;
  }
}

/** The turn is taken before the table is asked for, so that a slow answer never replaces what came later. */
async function syncLoaded(load: () => Promise<Timetable | null>): Promise<boolean> {
  const deliver = startWidgetDelivery();
  try {
    const timetable = await load();
    if (!timetable) return false;
    const { tableId, scheduleConfig } = timetable;
    return await syncTimetableWidget(buildPayloadFromBundle(toBundle(timetable)), tableId, scheduleConfig.tableName, deliver);
  } catch {
    return false;
  }
}

export const syncTimetableWidgetFromLocalCache = (tableId: string): Promise<boolean> =>
  syncLoaded(() => readTimetable(tableId));

/** Fetches the table, keeps it on the phone and brings the widgets up to date. */
export async function syncTimetableWidgetFromServer(tableId: string | null | undefined): Promise<boolean> {
  if (!tableId || !(await tokenManager.getToken())) return false;
  return syncLoaded(() => loadTimetable(tableId));
}

/** Brings the widgets up to date with the table a student looks at. */
export async function refreshCurrentTimetableWidgetData(): Promise<boolean> {
  const tableId = await findOrCreateCurrentTableId();
  if (!tableId) return false;
  return (await syncTimetableWidgetFromLocalCache(tableId)) || syncTimetableWidgetFromServer(tableId);
}

/** The same while the app starts or comes back, when there is a widget and somebody to show it for. */
export async function syncCurrentTimetableWidgetFromServer(): Promise<boolean> {
  try {
    if (!(await hasTimetableWidgets()) || !(await tokenManager.getToken())) return false;
    return await refreshCurrentTimetableWidgetData();
  } catch {
    return false;
  }
}

const within = (value: unknown, least: number, most: number, otherwise: number) =>
  typeof value === 'number' && Number.isFinite(value) ? Math.min(most, Math.max(least, value)) : otherwise;

export const normalizeWidgetTextScale = (value: unknown): number =>
  Math.round(within(value, 0.75, 1.35, 1) * 100) / 100;

export const normalizeWidgetCornerRadius = (value: unknown): number => Math.round(within(value, 0, 28, 0));

const normalizeTextScales = (scales: Partial<WidgetTextScales> | null): WidgetTextScales => ({
  small: normalizeWidgetTextScale(scales?.small),
  medium: normalizeWidgetTextScale(scales?.medium),
  week: normalizeWidgetTextScale(scales?.week),
});

export const getTimetableWidgetTextScales = async (): Promise<WidgetTextScales> =>
  normalizeTextScales(await stored.widgetTextScales.get().catch(() => null));

export const getTimetableWidgetCornerRadius = async (): Promise<number> =>
  normalizeWidgetCornerRadius(Number(await stored.widgetCornerRadius.get().catch(() => null)));

export async function setTimetableWidgetTextScale(key: keyof WidgetTextScales, value: number): Promise<WidgetTextScales> {
  // Two sliders let go one right after the other both count.
  await stored.widgetTextScales.update((scales) => ({
    ...normalizeTextScales(scales),
    [key]: normalizeWidgetTextScale(value),
  }));
  await refreshCurrentTimetableWidgetData();
  return getTimetableWidgetTextScales();
}

export async function setTimetableWidgetCornerRadius(value: number): Promise<number> {
  const radius = normalizeWidgetCornerRadius(value);
  await stored.widgetCornerRadius.set(String(radius));
  await refreshCurrentTimetableWidgetData();
  return radius;
}
