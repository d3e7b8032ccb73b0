import { scheduleApi } from '@/api/schedule';
import { PATIENCE } from '@/utils/http/config';
import { saved } from '@/utils/http/saved';
import { accountNumber } from '@/utils/http/session';
import { isReminded, takeReminders } from '@/utils/notifications/reminders';
import { markTimetableChanged, readTimetable, type Timetable } from '@/utils/schedule-storage';
import { inTurn } from '@/utils/storage/slot';
import { stored } from '@/utils/storage/stored';
import { findTimetable, loadTimetable } from './loading';
import { askForTables, keepTableList, withFirstAsDefault, type TableListItem } from './table-list';
import { getSemesterWeekStatus } from './weeks';

const SOON = { timeout: PATIENCE };

/** Changes reach the server one after another, so that the last one holds there too. Signing out ends those that still wait. */
export function inOrder(change: () => Promise<void>): Promise<void> {
  const account = accountNumber();
  return inTurn('tables', async () => {
    if (accountNumber() === account) await change();
  });
}

/**
 * Puts the tables in an order and answers with the server's. The first one is the default: another phone opens it, a
 * partner sees it, and the reminders stand with it.
 */
export async function orderTables(order: readonly TableListItem[]): Promise<TableListItem[] | undefined> {
  const last = await stored.defaultTableId.get();
  const handOver = last && last !== order[0]?.id && (await takeReminders(last));
  const { data } = await saved(scheduleApi.reorderTables(order.map(({ id }) => id)));
  if (!data?.orderedIds?.length) return undefined;
  const byId = new Map(order.map((table) => [table.id, table]));
  const tables = withFirstAsDefault(data.orderedIds.flatMap((id) => byId.get(id) ?? []));
  await Promise.all([keepTableList(tables), markTimetableChanged()]);
  if (handOver && tables.length > 0) await handOver(tables[0].id, true);
  return tables;
}

/** Whether a table holds classes of a term that isn't over. */
function isInUse(timetable: Timetable | null): boolean {
  if (!timetable?.courses.length) return false;
  const { startDate, maxWeek, weekStartsOn } = timetable.scheduleConfig;
  return getSemesterWeekStatus(startDate, maxWeek, weekStartsOn) !== 'ended';
}

/**
 * Puts a table first where no other one is in use: Home has made an empty one for a newcomer, and last term's stays first,
 * too.
 */
export const putFirstIfFree = (tableId: string): Promise<void> =>
  inOrder(async () => {
    try {
      const tables = await askForTables(SOON);
      // Another phone may have put one first: the reminders stand with that.
      await keepTableList(tables);
      const own = tables.find(({ id }) => id === tableId);
      if (!own || own.isDefault) return;
      const others = tables.filter((table) => table !== own);
      for (const { id } of others) {
        // The copy on this phone may be last term's, and the new one entered on another.
        if (isInUse(await loadTimetable(id, SOON))) return;
      }
      await orderTables([own, ...others]);
    } catch (error) {
      console.warn('Another timetable stays the default one:', error);
    }
  });

/**
 * The next term is mostly added while the last one still runs. Once that is over, the table on the student's screen takes the
 * first place; a classmate's, of which nobody is reminded, doesn't.
 */
export async function preferShown(tableId: string): Promise<void> {
  try {
    const first = await stored.defaultTableId.get();
    // Mostly this phone knows that the last term still runs, and asks nobody.
    if (tableId === first || (first && isInUse(await readTimetable(first)))) return;
    if (isInUse(await findTimetable(tableId, SOON)) && (await isReminded(tableId))) await putFirstIfFree(tableId);
  } catch (error) {
    console.warn('Another timetable stays the default one:', error);
  }
}
