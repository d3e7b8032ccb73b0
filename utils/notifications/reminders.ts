import { getTableList, scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { stored } from '@/utils/storage/stored';
import { getId } from '@/utils/timetable/rows';
import { isSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { normalizeTableList, type TableListItem } from '@/utils/timetable/table-list';
import { saveSettings } from '@/utils/timetable/unsent';
import {
  DEFAULT_REMINDER_SETTINGS,
  hasReminderSettings,
  readReminderSettings,
  type ReminderSettings,
} from './reminder-settings';

/** A table and whether the server reminds of its classes; open while the server hasn't said so. */
export interface RemindedTable extends TableListItem {
  isOn?: boolean;
}

/** The table that carries the reminders. A student without any table gets one; a guest's phone may know none. */
export async function findDefaultTableId(): Promise<string | null> {
  const [known, session] = await Promise.all([stored.defaultTableId.get(), tokenManager.getToken()]);
  if (known || !session) return known;
  const id = getId(await scheduleApi.getOrCreateDefaultTable());
  // Whoever has signed in since then has tables of their own.
  if (!id || (await tokenManager.getToken()) !== session) return null;
  await stored.defaultTableId.set(id);
  return id;
}

/** What the student chose on this phone, else what the server keeps from another one. */
export async function loadReminderSettings(): Promise<ReminderSettings> {
  const kept = await stored.reminderConfig.get();
  if (kept) return readReminderSettings(kept);
  const tableId = await findDefaultTableId().catch((error) => {
    // Without a school there is no table yet, and so nothing that the defaults could replace.
    if (isSchoolNotSelectedError(error)) return null;
    throw error;
  });
  const local = tableId && (await stored.tableSettings(tableId).get());
  if (local && hasReminderSettings(local)) return readReminderSettings(local);
  if (!tableId || !(await tokenManager.getToken())) return DEFAULT_REMINDER_SETTINGS;
  const { data } = await saved(scheduleApi.getConfig(tableId));
  return readReminderSettings(data ?? {});
}

export async function loadRemindedTables(): Promise<RemindedTable[]> {
  if (!(await tokenManager.getToken())) return [];
  // A student's first table may only be made now; it belongs into the list.
  await findDefaultTableId().catch(() => null);
  const tables = normalizeTableList(
    await getTableList(),
    translate('schedule.settings.tableNameDefault'),
  );
  // It may have been deleted on another phone, and could carry no reminders any more.
  const known = await stored.defaultTableId.get();
  if (tables.length > 0 && !tables.some(({ id }) => id === known)) await stored.defaultTableId.set(tables[0].id);
  return Promise.all(
    tables.map(async (table) => {
      const config = await saved(scheduleApi.getConfig(table.id)).catch(() => null);
      return { ...table, isOn: config ? (config.data?.enablePushReminder ?? table.isDefault) : undefined };
    }),
  );
}

/**
 * Keeps the choices on this phone and tells the server, which sends every reminder. Fails unless all of them have
 * arrived; those for the whole account then go out with the table's next load.
 */
export async function saveReminders(settings: ReminderSettings, tables: readonly RemindedTable[]): Promise<void> {
  const tableId = await findDefaultTableId();
  if (!tableId) throw new Error(translate('schedule.settings.getDefaultTableIdFailed'));
  await stored.reminderConfig.set(settings);
  const results = await Promise.all([
    saveSettings(tableId, settings),
    // What is only guessed isn't said to the server.
    ...tables.flatMap(({ id, isOn }) => (isOn === undefined ? [] : saveSettings(id, { enablePushReminder: isOn }))),
  ]);
  if (results.includes(false)) throw new Error(translate('schedule.settings.saveError'));
}
