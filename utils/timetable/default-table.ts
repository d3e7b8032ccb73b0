import { scheduleApi } from '@/api/schedule';
import { PATIENCE } from '@/utils/http/config';
import { saved } from '@/utils/http/saved';
import { askForConfig, readTerm, takeReminders } from '@/utils/notifications/reminders';
import { markTimetableChanged } from '@/utils/schedule-storage';
import { inTurn } from '@/utils/storage/slot';
import { stored } from '@/utils/storage/stored';
import { askForTables, keepTableList, withFirstAsDefault, type TableListItem } from './table-list';
import { saveSettings } from './unsent';

/** Changes reach the server one after another, so that the last one holds there too. */
export const inOrder = (change: () => Promise<void>) => inTurn('tables', change);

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
  if (handOver && tables.length > 0) await handOver(tables[0].id);
  return tables;
}

/**
 * A newcomer's first table is an empty one that Home has made. It makes way for the only one with classes; a new one that
 * is still empty at least reminds of those it gets, as long as its student hasn't chosen.
 */
export const preferOnlyClasses = (tableId: string): Promise<void> =>
  inOrder(async () => {
    try {
      const tables = await askForTables({ timeout: PATIENCE });
      const own = tables.find(({ id }) => id === tableId);
      if (!own || own.isDefault) return;
      const others = tables.filter((table) => table !== own);
      for (const { id } of others) {
        if ((await readTerm(id)).courseNames.length > 0) return;
      }
      if ((await readTerm(tableId)).courseNames.length > 0) await orderTables([own, ...others]);
      else if ((await askForConfig(tableId)).enablePushReminder === undefined) {
        await saveSettings(tableId, { enablePushReminder: true });
      }
    } catch (error) {
      console.warn('An empty timetable stays the default one:', error);
    }
  });
