import { getTableList, type ScheduleTable } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { RequestOptions } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';
import { getId } from './rows';

/** One table in a list to choose from. The first one is the default. */
export interface TableListItem {
  id: string;
  tableName: string;
  semester?: string;
  isDefault: boolean;
}

export const withFirstAsDefault = (tables: readonly TableListItem[]): TableListItem[] =>
  tables.map((table, index) => ({ ...table, isDefault: index === 0 }));

/** The server's tables as a list to choose from: the default one first, and only one of it. */
export function normalizeTableList(
  tables: readonly ScheduleTable[] | null | undefined,
  fallbackName: string,
): TableListItem[] {
  const items = (tables ?? [])
    .map((table) => ({
      id: getId(table),
      tableName: table.tableName || getId(table) || fallbackName,
      semester: table.semester,
      isDefault: !!table.isDefault,
    }))
    .filter(({ id }) => id);
  return withFirstAsDefault([...items.filter((table) => table.isDefault), ...items.filter((table) => !table.isDefault)]);
}

/** Imports often bear the same name; this tells them apart. */
export const detailOf = ({ isDefault, semester }: TableListItem): string =>
  [isDefault && translate('schedule.defaultTableTag'), semester].filter(Boolean).join(' · ');

type Named = Pick<TableListItem, 'id' | 'tableName'>;

export const sharesName = (tables: readonly Named[], { id, tableName }: Named): boolean =>
  tables.some((one) => one.id !== id && one.tableName === tableName);

/** The table's name, with its details when another one bears it too. */
export function nameAmong(tables: readonly TableListItem[], id: string): string | undefined {
  const table = tables.find((one) => one.id === id);
  return table && [table.tableName, sharesName(tables, table) && detailOf(table)].filter(Boolean).join(' · ');
}

/** Asks the server for the account's tables. A new name that still waits to be sent is theirs already. */
export async function askForTables(options?: RequestOptions): Promise<TableListItem[]> {
  const tables = await getTableList(options);
  const { tables: unsent = {} } = (await stored.unsent.get()) ?? {};
  const nameOf = (table: ScheduleTable) => unsent[getId(table)]?.tableName || table.tableName || translate('home.unnamedTable');
  const named = tables.map((table) => ({ ...table, tableName: nameOf(table) }));
  return normalizeTableList(named, '');
}

/** Keeps the list that the server gave, and with it the account's default table. */
export async function keepTableList(tables: TableListItem[]): Promise<void> {
  await stored.scheduleTableList.set(tables);
  if (tables.length > 0) await stored.defaultTableId.set(tables[0].id);
}
