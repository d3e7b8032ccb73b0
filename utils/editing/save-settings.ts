import { RequestError } from '@/utils/http/request';
import { isRefusal } from '@/utils/http/request-error';
import { isSignedOut } from '@/utils/http/session';
import { markTimetableChanged, type LocalTableSettings } from '@/utils/schedule-storage';
import { loadTimetable, saveTableSettings } from '@/utils/timetable/loading';
import { syncCurrentTimetableWidgetFromServer } from '@/utils/timetable-widget';

/** The student is waiting; what the server hasn't taken by then it gets with the next load. */
const SOON = { silent: 'failures', timeout: 15_000 } as const;

/**
 * Saves a table's settings and tells the tabs. True once the server has them; false while only this phone does, and
 * sends them later. A refusal is raised, and the phone takes back what the server said no to.
 */
export async function saveSettings(tableId: string, fields: LocalTableSettings): Promise<boolean> {
  // Whoever leaves before the server has answered sees the change all the same.
  await markTimetableChanged();
  try {
    await saveTableSettings(tableId, fields, SOON);
    return true;
  } catch (error) {
    if (!(error instanceof RequestError) || isSignedOut(error)) throw error;
    if (!isRefusal(error)) return false;
    await loadTimetable(tableId, { silent: true }).catch(() => {});
    await markTimetableChanged();
    throw error;
  } finally {
    void syncCurrentTimetableWidgetFromServer();
  }
}
