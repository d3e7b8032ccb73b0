import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { PATIENCE } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import {
  changeCourses,
  markTimetableChanged,
  readTimetable,
  type ScheduleViewConfig,
  type Timetable,
} from '@/utils/schedule-storage';
import { afterPaint } from '@/utils/shell/after-paint';
import { createRuns } from '@/utils/shell/runs';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored } from '@/utils/storage/stored';
import { convertCoursesData, type CourseEntry } from './courses';
import { currentTable } from './current-table';
import { normalizeUserSettings, pickDisplaySettings } from './display-settings';
import { keepUnchanged } from './keep-unchanged';
import { findCurrentTableId, findOrCreateCurrentTableId, loadTimetable, type LoadOptions } from './loading';
import { getDefaultTimeNodes, parseTimeNodesToSlots } from './periods';
import { getId } from './rows';
import { isSchoolNotSelectedError } from './school-guard';
import { changedTable, sendUnsent } from './unsent';

/** Only the newest load may change what is shown. */
const loads = createRuns();

function show({ scheduleConfig, courses: entries, timeNodes, tableId }: Omit<Timetable, 'tableId'> & { tableId?: string }) {
  const shown = currentTable.get();
  const { tableName, semester, schoolYear, startDate, weekStartsOn, maxWeek, note } = scheduleConfig;
  const table = { tableName, semester, schoolYear, startDate, weekStartsOn, maxWeek };
  const courses = convertCoursesData(entries);
  currentTable.set({
    tableId,
    // Whoever looks at another week stays there as long as this is the same record.
    table: tableId === shown.tableId ? keepUnchanged(shown.table, table) : table,
    courses: keepUnchanged(shown.courses, courses),
    timeSlots: keepUnchanged(shown.timeSlots, parseTimeNodesToSlots(timeNodes, courses)),
    settings: keepUnchanged(shown.settings, normalizeUserSettings({ ...pickDisplaySettings(scheduleConfig), note })),
    isKnown: true,
  });
}

/** Until the server has told the courses, the empty grid says nothing about them. */
function showNothing(tableId?: string, scheduleConfig: ScheduleViewConfig = {}) {
  show({ tableId, scheduleConfig, courses: [], timeNodes: getDefaultTimeNodes() });
  currentTable.set({ isKnown: false });
}

/** Shows the phone's own copy of the current table. */
export async function loadScheduleFromLocal(): Promise<void> {
  const run = loads.start();
  try {
    const [tableId, session] = await Promise.all([findCurrentTableId(), tokenManager.getToken()]);
    const [copy, settings] = tableId
      ? await Promise.all([readTimetable(tableId), stored.tableSettings(tableId).get()])
      : [null, null];
    if (!run.isCurrent()) return;
    currentTable.set({ problem: session ? undefined : 'guest' });
    if (copy) show(copy);
    else showNothing(tableId ?? undefined, settings ?? {});
  } catch (error) {
    console.warn('从本地存储加载课表数据失败:', error);
  }
}

interface ServerLoad {
  /** The student asked for it, and hears why it failed. */
  isAsked?: boolean;
}

/** After that the table may have been changed on another device: phones keep the app open for days. */
const FRESH_FOR = 10 * 60_000;
let askedAt = Date.now();

/** Somebody waits to hear how it went, whichever load ends the matter: the app itself may have asked again meanwhile. */
let isAwaited = false;

/** Fetches the current table, shows it and keeps it. What is shown stays when that fails. */
export async function loadScheduleFromServer({ isAsked = false }: ServerLoad = {}): Promise<void> {
  const run = loads.start();
  askedAt = Date.now();
  isAwaited ||= isAsked;
  const options = { isWanted: run.isCurrent };
  const patience = setTimeout(() => {
    if (run.isCurrent() && !currentTable.get().isKnown) currentTable.set({ problem: 'unreachable' });
  }, PATIENCE);
  try {
    if (!(await tokenManager.getToken())) return currentTable.set({ problem: 'guest' });
    void sendUnsent();
    // Without anything to show, this try is waited for; what came of the last one is no longer true.
    if (run.isCurrent() && !currentTable.get().isKnown) currentTable.set({ problem: undefined });
    const tableId = await findOrCreateCurrentTableId();
    if (!tableId) throw new Error(translate('schedule.settings.getDefaultTableIdFailed'));
    const timetable = (await loadTimetable(tableId, options)) ?? (await loadDefaultTable(tableId, options));
    if (!run.isCurrent()) return;
    if (!timetable) throw new Error(translate('schedule.settings.getScheduleDataFailed'));
    show(timetable);
    currentTable.set({ problem: undefined });
  } catch (error) {
    if (!run.isCurrent()) return;
    console.warn('从服务器加载课表数据失败:', error);
    const isSignedIn = !!(await tokenManager.getToken());
    if (!run.isCurrent()) return;
    currentTable.set({
      problem: !isSignedIn ? 'guest' : isSchoolNotSelectedError(error) ? 'noSchool' : 'unreachable',
    });
    if (isAwaited && currentTable.get().problem === 'unreachable') tellFailure(error);
  } finally {
    if (run.isCurrent()) isAwaited = false;
    clearTimeout(patience);
  }
}

/** The table was deleted elsewhere: the account's default one takes its place. */
async function loadDefaultTable(goneId: string, options: LoadOptions): Promise<Timetable | null> {
  const tableId = getId(await scheduleApi.getOrCreateDefaultTable());
  // The student may have chosen another one since.
  if ((await stored.currentTableId.get()) !== goneId) return null;
  await Promise.all([stored.currentTableId.set(tableId), stored.defaultTableId.set(tableId)]);
  return loadTimetable(tableId, options);
}

let firstReading: Promise<void> | undefined;

/** The phone's own copy for the first screen. It asks no server, so that it can be read before the student has agreed to that. */
export const readFirstSchedule = (): Promise<void> => (firstReading ??= loadScheduleFromLocal());

let initialLoad: Promise<void> | undefined;

/** Fills the table once, whichever screen asks first: the phone's own copy is seen before the server is asked. */
export function ensureInitialScheduleLoad(): Promise<void> {
  initialLoad ??= readFirstSchedule().then(() => void afterPaint(loadScheduleFromServer));
  return initialLoad;
}

/** Called whenever a screen that shows the table is seen: another one may have changed or replaced it. */
export async function checkRefreshFlag(): Promise<void> {
  const isReturn = initialLoad !== undefined;
  await ensureInitialScheduleLoad();
  const [scheduleFlag, homeFlag, currentId] = await Promise.all([
    stored.shouldRefreshSchedule.get(),
    stored.shouldRefreshHome.get(),
    stored.currentTableId.get(),
  ]);
  const wasChanged = scheduleFlag === 'true' || homeFlag === 'true';
  const { tableId = null, courses, problem } = currentTable.get();
  // Another table, or none after signing out.
  const isOther = currentId !== tableId;
  if (!wasChanged && !(isReturn && (isOther || courses.length === 0 || problem === 'unreachable'))) return;
  await Promise.all([stored.shouldRefreshSchedule.remove(), stored.shouldRefreshHome.remove()]);
  // Whoever returns begins with this week, also in the same table.
  const { table, changes } = currentTable.get();
  currentTable.set({ table: { ...table }, changes: wasChanged ? changes + 1 : changes });
  await loadScheduleFromLocal();
  await loadScheduleFromServer();
}

/** Since when the app waits for an answer, and when it last asked for one. */
let waitsSince = 0;
let triedAt = 0;
/** A phone doesn't tell the app that its line is back. */
const LONGEST_PAUSE = 2 * 60_000;

/**
 * Called now and then while the student looks at the app: what waits for the server is sent, and what it didn't answer, or
 * said long ago, is asked again. Without an answer the app waits as long again as it has waited already.
 */
export async function keepUp(): Promise<void> {
  const now = performance.now();
  if (now - triedAt < Math.min(triedAt - waitsSince, LONGEST_PAUSE)) return;
  triedAt = now;
  const isSent = await sendUnsent();
  const { problem, changes } = currentTable.get();
  if (problem === 'unreachable' || (!problem && Math.abs(Date.now() - askedAt) > FRESH_FOR)) {
    currentTable.set({ changes: changes + 1 });
    await loadScheduleFromServer();
  }
  if (isSent && currentTable.get().problem !== 'unreachable') waitsSince = now;
}

/** The same at once, at each start, return to the app and reconnection. */
export function catchUp(): Promise<void> {
  waitsSince = performance.now();
  return keepUp();
}

/** After a change that only the server knows yet. */
export async function refreshScheduleAfterChange(): Promise<void> {
  await markTimetableChanged();
  await loadScheduleFromServer();
}

/** Shows at once what the server has agreed to, whether or not the table can be loaded anew. */
export async function applyCourseChange(
  tableId: string,
  change: (courses: CourseEntry[]) => CourseEntry[],
): Promise<void> {
  try {
    await changeCourses(tableId, change);
    await showCopy(tableId);
  } catch (error) {
    console.warn('A change will show with the next load only:', error);
  }
}

/** What this phone knows of the current table, when that is the one that has changed. */
async function showCopy(tableId: string) {
  const copy = await readTimetable(tableId);
  if (copy && currentTable.get().tableId === tableId) show(copy);
}

/** A setting shows at once, whichever screen has changed it, and goes again when the server refuses it. */
changedTable.subscribe(() => {
  const { tableId } = changedTable.get();
  if (tableId) void showCopy(tableId);
});

/** Makes another table the current one: first as the phone knows it, then from the server. */
export async function switchToTable(tableId: string): Promise<void> {
  loads.stop();
  await stored.currentTableId.set(tableId);
  await loadScheduleFromLocal();
  void loadScheduleFromServer();
}
