import { mergeHomeModuleSourceSettings, resolveSourceIds, toggleSource } from './sources';

test.each([
  ['nothing', null, ['__current__'], ['__current__']],
  ['one table from an early version', '{"todayScheduleTableId":"a"}', ['a'], ['__current__']],
  ['lists with other things in them', '{"todayScheduleTableIds":[1,"a","b"],"timelineTableIds":[]}', ['a', 'b'], ['__current__']],
])('stored sources: %s', (_, stored, todayScheduleTableIds, timelineTableIds) =>
  expect(mergeHomeModuleSourceSettings(stored)).toEqual({ todayScheduleTableIds, timelineTableIds }),
);

test('a table that became the current one counts once', () =>
  expect(resolveSourceIds(['a', 'b', '__current__', 'b'], 'a')).toEqual(['__current__', 'b']));

test.each([
  ['adds a table, and keeps the one that is current now beside any later one', ['__current__'], 'a', ['__current__', 'now', 'a']],
  ['takes one out, and only follows the current one again', ['__current__', 'now', 'a'], 'a', ['__current__']],
  ['never leaves a list empty', ['a'], 'a', ['__current__']],
  ['knows the current one by its id as well', ['now', 'a'], '__current__', ['a']],
])('a tap %s', (_, ids, tapped, result) => expect(toggleSource(ids, tapped, 'now')).toEqual(result));
