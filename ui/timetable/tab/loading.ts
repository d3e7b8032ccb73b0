import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';
import { tokenManager, type RequestError } from '@/utils/http/request';
import { markTimetableChanged, readTimetable, toTableMeta, type ScheduleViewConfig, type Timetable } from '@/utils/schedule-storage';
import { createRuns } from '@/utils/shell/runs';
import { stored } from '@/utils/storage/stored';
import { convertCoursesData } from '@/utils/timetable/courses';
import { readClock } from '@/utils/timetable/current-time';
import { normalizeUserSettings, pickDisplaySettings } from '@/utils/timetable/display-settings';
import { keepUnchanged } from '@/utils/timetable/keep-unchanged';
import { fetchTimetable, findCurrentTableId, findOrCreateCurrentTableId, keepLoadedTimetable } from '@/utils/timetable/loading';
import { getDefaultTimeNodes, parseTimeNodesToSlots } from '@/utils/timetable/periods';
import { getId } from '@/utils/timetable/rows';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { getThisWeek, schedule } from './state';

/** Only the newest load may change what is shown and what the phone keeps. */
const loads = createRuns();

/** Shows a table on the week of today. */
function show({ scheduleConfig, courses: entries, timeNodes, tableId }: Omit<Timetable, 'tableId'> & { tableId?: string }) {
  const shown = schedule.get();
  const { tableName, semester, schoolYear, startDate, weekStartsOn, maxWeek, note } = scheduleConfig;
  const courses = convertCoursesData(entries);
  const next = {
    ...shown,
    ...readClock(),
    tableId,
    table: keepUnchanged(shown.table, { tableName, semester, schoolYear, startDate, weekStartsOn, maxWeek }),
    courses: keepUnchanged(shown.courses, courses),
    timeSlots: keepUnchanged(shown.timeSlots, parseTimeNodesToSlots(timeNodes, courses)),
    settings: keepUnchanged(shown.settings, normalizeUserSettings({ ...pickDisplaySettings(scheduleConfig), note })),
    pendingMove: undefined,
  };
  schedule.set({ ...next, week: getThisWeek(next) });
}

const showEmpty = (tableId?: string, scheduleConfig: ScheduleViewConfig = {}) =>
  show({ tableId, scheduleConfig, courses: [], timeNodes: getDefaultTimeNodes() });

/** Shows the phone's own copy of the current table. */
export async function loadScheduleFromLocal(): Promise<void> {
  loads.stop();
  const tableId = await findCurrentTableId();
  const copy = tableId && (await readTimetable(tableId));
  if (copy) show(copy);
  else showEmpty(tableId ?? undefined, (tableId && (await stored.tableSettings(tableId).get())) || {});
  // Without a copy the server may still know the classes: an empty timetable would say that there are none.
  if (copy || !(await tokenManager.getToken())) schedule.set({ isReady: true });
}

interface ServerLoad {
  /** After an edit on this phone: the details and settings kept here win. */
  keepLocalDetails?: boolean;
  /** False when the student asked for it and should hear why it failed. */
  silent?: boolean;
}

/** Fetches the current table, shows it and keeps it. What is shown stays when that fails. */
export async function loadScheduleFromServer({ keepLocalDetails, silent = true }: ServerLoad = {}): Promise<void> {
  const run = loads.start();
  try {
    const session = await tokenManager.getToken();
    if (!session) return schedule.set({ problem: 'guest' });
    const tableId = await findOrCreateCurrentTableId({ silent });
    if (!tableId) return;
    const loaded =
      (await fetchUnlessGone(tableId, { keepLocalDetails, silent })) ??
      (run.isCurrent() && (await replaceGoneTable(run, silent)));
    // After signing out nothing of the account may come back.
    if (!loaded || (await tokenManager.getToken()) !== session || !run.isCurrent()) return;
    show(loaded.timetable);
    schedule.set({ problem: undefined });
    await keepLoadedTimetable(loaded);
  } catch (error) {
    console.warn('从服务器加载课表数据失败:', error);
    // The client leads to the sign-in page, in silence as it was asked to.
    if (silent && (error as Partial<RequestError>).response?.status === 401) toastInfo((error as Error).message);
    if (run.isCurrent() && !handleSchoolNotSelectedError(error)) schedule.set({ problem: 'unreachable' });
  } finally {
    if (run.isCurrent()) schedule.set({ isReady: true });
  }
}

const fetchUnlessGone = (tableId: string, options: ServerLoad) =>
  fetchTimetable(tableId, options).catch((error: Partial<RequestError>) => {
    if (error.response?.status === 404) return null;
    throw error;
  });

/** The table was deleted elsewhere: the account's default one takes its place. */
async function replaceGoneTable(run: ReturnType<typeof loads.start>, silent: boolean) {
  await stored.currentTableId.remove();
  const table = await scheduleApi.getOrCreateDefaultTable({ silent });
  if (!run.isCurrent()) return null;
  const tableId = getId(table);
  await Promise.all([stored.currentTableId.set(tableId), stored.defaultTableId.set(tableId)]);
  showEmpty(tableId, { ...toTableMeta(table), tableName: table.tableName || translate('schedule.mySchedule') });
  return fetchTimetable(tableId, { silent });
}

/** After a change that only the server knows yet: this tab shows it, and Home when it is next seen. */
export async function reloadAfterChange(): Promise<void> {
  await markTimetableChanged();
  await loadScheduleFromServer();
}

/** Makes another table the current one: first as the phone knows it, then from the server. */
export async function switchToTable(tableId: string): Promise<void> {
  loads.stop();
  await stored.currentTableId.set(tableId);
  await loadScheduleFromLocal();
  void loadScheduleFromServer();
}
