import { scheduleApi, type TableConfig } from '@/api/schedule';
import { PATIENCE } from '@/utils/http/config';
import { saved } from '@/utils/http/saved';
import { tokenManager } from '@/utils/http/session';
import { readUnsent } from '@/utils/schedule-storage';
import { stored } from '@/utils/storage/stored';
import { getId } from '@/utils/timetable/rows';
import { isSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { askForTables, keepTableList, normalizeTableList, type TableListItem } from '@/utils/timetable/table-list';
import { saveSettings } from '@/utils/timetable/unsent';
import { readReminderSettings, type ReminderSettings } from './reminder-settings';

export interface Reminders {
  /** For the whole account. They stand with its default table, the first one. */
  settings: ReminderSettings;
  /** Each with whether the server reminds of its classes. */
  tables: (TableListItem & { isOn: boolean })[];
}

const SOON = { timeout: PATIENCE };

/** A table's settings as this phone knows them, with those that the server hasn't taken yet. */
const readConfig = async (tableId: string): Promise<TableConfig> => ({
  ...(await stored.tableSettings(tableId).get()),
  ...(await readUnsent(tableId)),
});

async function describe(tables: readonly TableListItem[]): Promise<Reminders> {
  const configs = await Promise.all(tables.map(({ id }) => readConfig(id)));
  return {
    settings: readReminderSettings(configs[0] ?? {}),
    tables: tables.map((table, place) => ({ ...table, isOn: configs[place].enablePushReminder ?? table.isDefault })),
  };
}

/** What this phone knows; nothing before the server has told it once. */
export async function readReminders(): Promise<Reminders | undefined> {
  const tables = (await stored.scheduleTableList.get()) ?? [];
  const isKnown = tables.length > 0 && (await readConfig(tables[0].id)).enableReminder !== undefined;
  return isKnown ? describe(tables) : undefined;
}

/** What the server says, and what still waits for it. */
export async function loadReminders(): Promise<Reminders> {
  const session = await tokenManager.getToken();
  const tables = session ? await loadTables() : [];
  const configs = await Promise.allSettled(tables.map(({ id }) => saved(scheduleApi.getConfig(id, SOON))));
  // Whoever has signed in since then finds nothing of it.
  if ((await tokenManager.getToken()) !== session) return describe([]);
  await keepTableList(tables);
  for (const [place, answer] of configs.entries()) {
    const { id } = tables[place];
    if (answer.status === 'fulfilled') await keepConfig(id, answer.value.data ?? {}, place === 0);
    else if (place === 0) throw answer.reason;
  }
  return describe(tables);
}

/** A student's first table may only be made now. Without a school there is none yet, and so nothing to be reminded of. */
async function loadTables(): Promise<TableListItem[]> {
  const tables = await askForTables(SOON);
  if (tables.length > 0) return tables;
  try {
    return normalizeTableList([await scheduleApi.getOrCreateDefaultTable(SOON)], '-');
  } catch (error) {
    if (isSchoolNotSelectedError(error)) return [];
    throw error;
  }
}

async function keepConfig(tableId: string, config: TableConfig, isDefault: boolean) {
  const { enablePushReminder } = config;
  const choices = isDefault && readReminderSettings(config);
  await stored.tableSettings(tableId).update((known) => ({ ...known, ...choices, enablePushReminder }));
  const old = isDefault && (await stored.reminderConfig.get());
  if (!old) return;
  const untold = Object.entries(old).filter(([key]) => config[key as keyof ReminderSettings] == null);
  await saveSettings(tableId, Object.fromEntries(untold)).catch(() => {});
  await stored.reminderConfig.remove();
}

/**
 * Sends all choices as the student sees them, and the tables that were moved. True when the server has them, false while
 * they wait on this phone.
 */
export async function saveReminders({ settings, tables }: Reminders, isOn: Record<string, boolean>): Promise<boolean> {
  // Without a school there is no table that could carry them: the refusal says so.
  if (tables.length === 0) return saveSettings(getId(await scheduleApi.getOrCreateDefaultTable(SOON)), { ...settings });
  const results = await Promise.all(
    tables.map(({ id, isDefault }) =>
      saveSettings(id, { ...(isDefault && settings), ...(id in isOn && { enablePushReminder: isOn[id] }) }),
    ),
  );
  return results.every(Boolean);
}

/** The server's word, with what it hasn't taken yet; without a line this phone's own. */
async function askForConfig(tableId: string): Promise<TableConfig> {
  const known = await readConfig(tableId);
  const { data } = await saved(scheduleApi.getConfig(tableId, SOON)).catch(() => ({ data: known }));
  return { ...data, ...(await readUnsent(tableId)) };
}

/** Whether the student hears of a table's classes wherever it stands in the list. */
export const isReminded = async (tableId: string): Promise<boolean> => (await askForConfig(tableId)).enablePushReminder === true;

/**
 * A table ceases to be the default one: `const handOver = await takeReminders(id)` before, and `handOver(next)` as soon as
 * another one is. Where nobody has chosen, only the default table reminds: one that `stays` is told to go on.
 */
export async function takeReminders(tableId: string) {
  const last = await askForConfig(tableId);
  return async (next: string, stays = false) => {
    try {
      const hasRung = last.enablePushReminder !== false || (await askForConfig(next)).enablePushReminder === true;
      await saveSettings(next, { ...readReminderSettings(last), enablePushReminder: hasRung });
      if (stays && last.enablePushReminder == null) await saveSettings(tableId, { enablePushReminder: true });
    } catch (error) {
      console.warn('The next table has no reminders of its own:', error);
    }
  };
}
