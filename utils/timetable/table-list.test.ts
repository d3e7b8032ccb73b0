import { normalizeTableList } from './table-list';

test.each([
  ['the flagged table comes first', [{ id: 'a' }, { id: 'b', isDefault: true }, { id: 'c' }], 'b a c'],
  ['of several flagged tables the first one counts', [{ id: 'a' }, { id: 'b', isDefault: true }, { id: 'c', isDefault: true }], 'b c a'],
  ['without a flag the first one counts', [{ id: 'a' }, { id: 'b' }], 'a b'],
  ['what has no id is no table', [{ tableName: '课表' }, { _id: 'a' }], 'a'],
  ['an account may have none', undefined, ''],
])('%s', (_, tables, ids) => {
  const list = normalizeTableList(tables, '-');
  expect(list.map(({ id }) => id).join(' ')).toBe(ids);
  expect(list.map(({ isDefault }) => isDefault)).toEqual(list.map((table) => table === list[0]));
});
