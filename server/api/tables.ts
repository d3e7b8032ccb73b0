import { Refusal } from '../reply';
import { newId, type Account, type Data, type StoredRule, type StoredTable } from '../store';

export const tablesOf = (data: Data, { _id }: Account) => data.tables.filter(({ accountId }) => accountId === _id);

/** A student reaches only tables of their own; a deleted one is as unknown as another's. */
export function ownTable(data: Data, account: Account, id: string | undefined): StoredTable {
  const table = tablesOf(data, account).find(({ _id }) => _id === id);
  if (!table) throw new Refusal(404, '课表不存在');
  return table;
}

/** Dark texts are legible on the soft colours that courses come with. */
const LOOK_OF_A_NEW_TABLE = { courseTextColor: '#303133', courseItemAlpha: 0.9, courseItemBorderRadius: 8 };

export const configOf = (data: Data, tableId: string) => ({ ...LOOK_OF_A_NEW_TABLE, ...data.configs[tableId] });

export function needsSchool({ school_name }: Account) {
  if (!school_name) throw new Refusal(403, '请先选择学校', 'SCHOOL_NOT_SELECTED');
}

export function addTable(data: Data, account: Account, fields: Omit<StoredTable, '_id' | 'accountId'>): StoredTable {
  const table = { ...fields, _id: newId(), accountId: account._id };
  data.tables.push(table);
  const others = tablesOf(data, account).filter((one) => one !== table);
  orderTables(data, account, table.isDefault ? [table, ...others] : [...others, table]);
  return table;
}

/** The first table is the default one. */
export function orderTables(data: Data, account: Account, tables: StoredTable[]) {
  tables.forEach((table, place) => (table.isDefault = place === 0));
  data.tables = [...data.tables.filter(({ accountId }) => accountId !== account._id), ...tables];
}

export function removeTable(data: Data, account: Account, { _id: id }: StoredTable) {
  clearTable(data, id);
  delete data.configs[id];
  orderTables(
    data,
    account,
    tablesOf(data, account).filter(({ _id }) => _id !== id),
  );
}

/** Empties a table without touching its name, term and settings. */
export function clearTable(data: Data, id: string) {
  const elsewhere = ({ tableId }: { tableId: string }) => tableId !== id;
  data.courses = data.courses.filter(elsewhere);
  data.rules = data.rules.filter(elsewhere);
  data.adjustments = data.adjustments.filter(elsewhere);
}

/** Everything a classmate needs of a table; looks and reminders are the owner's own. */
export function copyTable(data: Data, source: StoredTable, account: Account): StoredTable {
  const copy = addTable(data, account, { ...source, isDefault: false });
  const ids = new Map<string, string>();
  const copied = <Kind extends { _id: string; tableId: string }>(records: Kind[]) =>
    records
      .filter(({ tableId }) => tableId === source._id)
      .map((record) => {
        const _id = newId();
        ids.set(record._id, _id);
        return { ...record, _id, tableId: copy._id };
      });
  const mapped = (id: string) => ids.get(id) ?? id;

  data.courses.push(...copied(data.courses));
  data.rules.push(...copied(data.rules).map((rule) => ({ ...rule, courseId: mapped(rule.courseId) })));
  data.adjustments.push(
    ...copied(data.adjustments).map((one) => ({ ...one, sourceScheduleId: mapped(one.sourceScheduleId) })),
  );
  const { timeNodes, note, showTableNote } = data.configs[source._id] ?? {};
  data.configs[copy._id] = { timeNodes, note, showTableNote };
  return copy;
}

/** Removes a weekly meeting. A course goes with its last one: the app has no other way to delete it. */
export function removeRule(data: Data, rule: StoredRule) {
  data.rules = data.rules.filter((one) => one !== rule);
  data.adjustments = data.adjustments.filter(({ sourceScheduleId }) => sourceScheduleId !== rule._id);
  if (!data.rules.some(({ courseId }) => courseId === rule.courseId)) {
    data.courses = data.courses.filter(({ _id }) => _id !== rule.courseId);
  }
}
