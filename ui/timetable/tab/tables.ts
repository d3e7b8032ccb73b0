import { router } from 'expo-router';
import { useEffect } from 'react';
import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { clearTimetableWidgetData } from '@/modules/timetable-widgets';
import { confirm } from '@/utils/dialogs';
import { isRefusal } from '@/utils/http/request-error';
import { reaches } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';
import { forgetTimetable, markTimetableChanged } from '@/utils/schedule-storage';
import { takeReminders } from '@/utils/notifications/reminders';
import { createRuns } from '@/utils/shell/runs';
import { createStore } from '@/utils/shell/store';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored } from '@/utils/storage/stored';
import { deleteBackgroundMediaCache } from '@/utils/timetable/background-media';
import { currentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromLocal, loadScheduleFromServer, switchToTable } from '@/utils/timetable/current-table-loading';
import { inOrder, orderTables, putFirstIfFree } from '@/utils/timetable/default-table';
import { getId } from '@/utils/timetable/rows';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { askForTables, keepTableList, nameAmong, withFirstAsDefault, type TableListItem } from '@/utils/timetable/table-list';
import { saveSettings } from '@/utils/timetable/unsent';
import { syncTimetableWidgetFromServer } from '@/utils/timetable-widget';
import { closeOverlay, schedule } from './state';

interface TableList {
  /** The default one first. Unknown until the phone or the server has told them. */
  tables?: TableListItem[];
  isCreating: boolean;
}

const list = createStore<TableList>({ isCreating: false });

/** The list that a student has made since never gives way to an older answer. */
const runs = createRuns();

/** The student's tables, as long as they are looked at. */
export function useTables(): TableList {
  useEffect(() => {
    void loadTables();
    return runs.stop;
  }, []);
  return list.useValue((state) => state);
}

async function loadTables() {
  const run = runs.start();
  const known = await stored.scheduleTableList.get();
  if (!run.isCurrent()) return;
  list.set({ tables: known?.length ? withFirstAsDefault(known) : undefined });
  try {
    const tables = await askForTables();
    if (!run.isCurrent()) return;
    list.set({ tables });
    await keepTableList(tables);
  } catch (error) {
    if (known?.length || !run.isCurrent() || schedule.get().overlay?.name !== 'tables') return;
    closeOverlay('tables');
    tellFailure(error, translate('schedule.loadFailed'));
  }
}

export async function selectTable(id: string) {
  closeOverlay('tables');
  await switchToTable(id);
}

/**
 * Shows a table that the server has just made. Whoever does something else by now, or has turned to another table than the
 * one `before`, finds it in the list.
 */
export async function showNewTable(id: string, before: string | undefined) {
  const { overlay, draft } = schedule.get();
  if (draft || (overlay && overlay.name !== 'tables')) return;
  if (before && currentTable.get().tableId !== before) await loadTables();
  else await selectTable(id);
}

export async function createTable() {
  const { tables, isCreating } = list.get();
  if (isCreating) return;
  const { tableId } = currentTable.get();
  list.set({ isCreating: true });
  try {
    const { tableName = '', semester, ...created } = await scheduleApi.createTermTable(tables?.length === 0);
    const id = getId(created);
    await stored.scheduleTableList.update((known) =>
      withFirstAsDefault([...(known ?? []), { id, tableName, semester, isDefault: false }]),
    );
    // It may be the next term's, which takes the first place only later.
    void saveSettings(id, { enablePushReminder: true }).catch(() => {});
    void putFirstIfFree(id);
    await showNewTable(id, tableId);
  } catch (error) {
    if (handleSchoolNotSelectedError(error)) return;
    tellFailure(error, translate('schedule.settings.createTableFailed'));
    // Perhaps only the answer got lost: then the new table is in the list, and nobody makes it twice.
    if (!isRefusal(error) && !isSignedOut(error)) await loadTables();
  } finally {
    list.set({ isCreating: false });
  }
}

/** The first table is the default one. */
export async function reorderTables(order: TableListItem[]) {
  const run = runs.start();
  list.set({ tables: withFirstAsDefault(order) });
  await inOrder(async () => {
    try {
      const tables = await orderTables(order);
      if (!tables) return;
      if (run.isCurrent()) list.set({ tables });
      void syncTimetableWidgetFromServer(tables[0]?.id);
    } catch (error) {
      const agreed = await stored.scheduleTableList.get();
      if (run.isCurrent() && agreed) list.set({ tables: withFirstAsDefault(agreed) });
      tellFailure(error, translate('schedule.reorderFailed'));
    }
  });
}

export async function deleteTable({ id, tableName }: TableListItem) {
  const isMeant = await confirm({
    title: translate('schedule.deleteTableConfirmTitle'),
    message: translate('schedule.deleteTableConfirmMessage', { name: nameAmong(list.get().tables ?? [], id) ?? tableName }),
    confirmText: translate('common.delete'),
    destructive: true,
  });
  if (!isMeant) return;
  await inOrder(async () => {
    const handOver = (await stored.defaultTableId.get()) === id && (await takeReminders(id));
    try {
      await reaches(scheduleApi.deleteTable(id));
    } catch (error) {
      return tellFailure(error, translate('schedule.deleteTableFailed'));
    }
    runs.stop();
    const rest = withFirstAsDefault((list.get().tables ?? []).filter((table) => table.id !== id));
    list.set({ tables: rest });
    await leaveTable(id, rest);
    const next = await stored.defaultTableId.get();
    if (handOver && next) void handOver(next);
  });
}

/** A deleted table goes from this phone, its widgets and the tab. */
async function leaveTable(id: string, rest: TableListItem[]) {
  const wasDefault = (await stored.defaultTableId.get()) === id;
  // Home may show its classes, too.
  await Promise.all([forgetTimetable(id), deleteBackgroundMediaCache(id), keepTableList(rest), markTimetableChanged()]);
  if (wasDefault && rest.length > 0) void syncTimetableWidgetFromServer(rest[0].id);
  if (rest.length === 0) await Promise.all([stored.defaultTableId.remove(), clearTimetableWidgetData()]);
  if (currentTable.get().tableId !== id) return;
  if (rest.length > 0) return switchToTable(rest[0].id);
  await stored.currentTableId.remove();
  await loadScheduleFromLocal();
  await loadScheduleFromServer();
  // The server gives an account without any table a new one.
  await loadTables();
}

export function openTableSettings({ id }: TableListItem) {
  closeOverlay('tables');
  router.push(`/schedule-settings?tableId=${encodeURIComponent(id)}`);
}
