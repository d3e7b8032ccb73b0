import { isRunningInExpoGo } from 'expo';
import { scheduleApi } from '@/api/schedule';
import { clearLegacyLiveActivity } from '@/modules/timetable-widgets';
import { RequestError } from '@/utils/http/request-error';
import { readTimetable } from '@/utils/schedule-storage';
import { findCurrentTableId } from '@/utils/timetable/loading';
import { toBundle } from '@/utils/timetable-widget';
import {
  cancelLocalXiaomiSuperIsland,
  getXiaomiSuperIslandSupportStatus,
  isXiaomiSuperIslandAvailable,
  refreshScheduleXiaomiSuperIsland,
  retryPendingXiaomiSuperIslandOptOut,
  startScheduleXiaomiSuperIsland,
  stopXiaomiSuperIsland,
} from '@/utils/xiaomi-super-island';
import { getLiveActivityEnabled, setLiveActivityEnabled } from './live-activity-setting';
import type { LiveTable } from './live-course-state';

const warn = (message: string, error?: unknown) => console.warn(`[LiveActivity] ${message}`, error ?? '');

/** Whether this phone has a surface for the live status. */
export const isLiveActivitySupported = async (): Promise<boolean> => (await getXiaomiSuperIslandSupportStatus()) === true;

export const isLiveActivityAvailable = isXiaomiSuperIslandAvailable;

/** The island can't ever be shown here: the setting follows, so that the student isn't promised one. */
async function disableUnavailableXiaomiSuperIsland(reason: 'start_unsupported' | 'refresh_unsupported') {
  if (!(await stopXiaomiSuperIsland())) warn(`关闭不可用的小米超级岛未完全成功: ${reason}`);
  await setLiveActivityEnabled(false);
}

/**
 * Shows where the student stands in today's classes, all day long. `force` does so before the setting is stored, and fails
 * when the server can't be reached. False when nothing was started for any other reason.
 */
export async function startScheduleLiveActivity(table: LiveTable, force = false): Promise<boolean> {
  if (isRunningInExpoGo()) return false;
  try {
    await clearLegacyLiveActivity();
    const isStarted = await startScheduleXiaomiSuperIsland(table, force);
    if (!isStarted && !force) await tidyUp();
    return isStarted;
  } catch (error) {
    if (force && error instanceof RequestError) throw error;
    warn('startScheduleXiaomiSuperIsland 执行异常', error);
    return false;
  }
}

async function tidyUp() {
  if (await getLiveActivityEnabled()) {
    const isSupported = await getXiaomiSuperIslandSupportStatus();
    if (isSupported === false) return disableUnavailableXiaomiSuperIsland('start_unsupported');
    // The phone can't tell, and so keeps what it shows.
    if (isSupported === null && (await isXiaomiSuperIslandAvailable())) return;
  }
  await cancelLocalXiaomiSuperIsland();
}

/** Brings what is shown up to date with a table. Never fails. */
export async function refreshScheduleLiveActivity(table: LiveTable): Promise<void> {
  if (isRunningInExpoGo()) return;
  try {
    await clearLegacyLiveActivity();
    if (!(await getLiveActivityEnabled())) return void (await cancelLocalXiaomiSuperIsland());
    const isSupported = await getXiaomiSuperIslandSupportStatus();
    if (isSupported === null) return;
    if (!isSupported) return await disableUnavailableXiaomiSuperIsland('refresh_unsupported');
    if (await isXiaomiSuperIslandAvailable()) await refreshScheduleXiaomiSuperIsland(table);
    else await cancelLocalXiaomiSuperIsland();
  } catch (error) {
    warn('refreshScheduleXiaomiSuperIsland 执行异常', error);
  }
}

/** Ends the live status and tells the server. Fails when either didn't work; the server is then told later. */
export async function stopScheduleLiveActivity(): Promise<void> {
  if (isRunningInExpoGo()) {
    await Promise.all([scheduleApi.saveLiveActivityToken(), scheduleApi.savePushToStartToken()]).catch(() => {});
    return;
  }
  const isStopped = await stopXiaomiSuperIsland();
  await clearLegacyLiveActivity();
  if (!isStopped) throw new Error('stop_xiaomi_super_island_failed');
}

/** A table as this phone last saw it. */
export async function loadCachedLiveActivitySchedule(tableId: string): Promise<LiveTable | null> {
  const timetable = await readTimetable(tableId);
  if (!timetable) return null;
  const { courses, timeSlots, scheduleConfig } = toBundle(timetable);
  const { startDate, maxWeek, weekStartsOn } = scheduleConfig;
  return { tableId, courses, timeSlots, startDate, maxWeek, weekStartsOn };
}

/** Whenever the student comes back to the app: what is owed to the server, then the table as this phone knows it. */
export async function refreshCurrentLiveActivity(): Promise<void> {
  await retryPendingXiaomiSuperIslandOptOut();
  if (!(await getLiveActivityEnabled())) return void (await cancelLocalXiaomiSuperIsland());
  const tableId = await findCurrentTableId();
  const table = tableId && (await loadCachedLiveActivitySchedule(tableId));
  if (table && table.startDate && table.courses.length > 0) await refreshScheduleLiveActivity(table);
}
