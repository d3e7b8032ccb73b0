import { getTableList, scheduleApi, type FullSchedule } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { saved } from '@/utils/http/saved';
import { stored } from '@/utils/storage/stored';
import { getId } from '@/utils/timetable/rows';
import { normalizeTableList, type TableListItem } from '@/utils/timetable/table-list';
import { sendUnsent } from '@/utils/timetable/unsent';
import { nameOfImport } from './preview-payload';

/** A table that an import may take the place of. */
export interface OwnTable extends TableListItem {
  semester?: string;
}

/** The student's tables, and the one looked at until now. */
export async function loadOwnTables() {
  const [given, shownId] = await Promise.all([
    getTableList(),
    stored.currentTableId.get(),
  ]);
  const semesters = new Map(given.map((table) => [getId(table), table.semester]));
  const named = given.map((table) => ({ ...table, tableName: nameOfImport(table) }));
  const tables: OwnTable[] = normalizeTableList(named, '').map((table) => ({ ...table, semester: semesters.get(table.id) }));
  return { tables, shownId: tables.find(({ id }) => id === shownId)?.id };
}

/**
 * The table that an import takes the place of, as the student last left it. What still waits on this phone is sent
 * before: later it would lie over the import.
 */
export async function loadTarget(id: string): Promise<FullSchedule> {
  await sendUnsent();
  const { data } = await saved(scheduleApi.getFullSchedule(id));
  if (!data?.table) throw new Error(translate('schedule.import.overwriteTargetLoadFailed'));
  return data;
}

/** Imports often bear the same name; this tells them apart. */
export const detailOf = ({ isDefault, semester }: OwnTable): string =>
  [isDefault && translate('schedule.defaultTableTag'), semester].filter(Boolean).join(' · ');

/** The table's name, with its details when another one bears it too. */
export function nameAmong(tables: readonly OwnTable[], id: string): string | undefined {
  const table = tables.find((one) => one.id === id);
  const isShared = tables.some((one) => one.id !== id && one.tableName === table?.tableName);
  return table && [table.tableName, isShared && detailOf(table)].filter(Boolean).join(' · ');
}
