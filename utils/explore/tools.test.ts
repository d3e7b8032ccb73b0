import type { ExploreItem } from '@/api/explore';
import type { School } from '@/api/schools';
import { formatSystemName, isExploreItemVisible, listCategories, readExploreConfig, sectionsOf, systemsOf, toggled } from './tools';

const names = { all: 'All', favorites: 'Favorites' };
const item = (more: Partial<ExploreItem>): ExploreItem => ({
  id: 'a',
  categoryId: 'x',
  title: 'A',
  action: { type: 'open_settings' },
  ...more,
});

test.each([
  [['x', 'y'], ['all', 'favorites', 'x', 'y']],
  [['x', 'all', 'y'], ['favorites', 'x', 'all', 'y']],
  [['favorites', 'x'], ['all', 'favorites', 'x']],
  [[], ['all', 'favorites']],
])('categories %j are offered as %j', (given, listed) =>
  expect(listCategories(given.map((id) => ({ id, title: id })), names).map(({ id }) => id)).toEqual(listed),
);

test.each<[string, Partial<ExploreItem>, boolean]>([
  ['for everybody', {}, true],
  ['of the own school, whose id is a number there', { school_ids: [7, 8] }, true],
  ['of another school', { school_ids: ['9'] }, false],
  ['of a kind that this app does not know', { action: { type: 'OPEN_URL' as 'open_url' } }, false],
  ['without an action', { action: undefined }, false],
  ['for another kind of phone', { shortcut: { url: 'https://a.example' } }, false],
  ['for a newer app', { min_app_version: '99' }, false],
  ['the grades, whatever school they name', { school_ids: ['9'], action: { type: 'app_route', path: '/grades' } }, true],
])('a tool %s', (_, more, isShown) =>
  expect(isExploreItemVisible(item(more), { schoolId: '7', systems: [{ grade_parse_rule_id: 'rule' }] })).toBe(isShown),
);

test('a guest sees no tools of schools, and no grades', () => {
  const guest = { schoolId: '', systems: [] };
  expect(isExploreItemVisible(item({ school_ids: [''] }), guest)).toBe(false);
  expect(isExploreItemVisible(item({ action: { type: 'app_route', path: '/grades' } }), guest)).toBe(false);
});

test('"All" leaves out what is empty; a category that is gone is empty', () => {
  const categories = listCategories([{ id: 'x', title: 'X' }, { id: 'y', title: 'Y' }], names);
  const items = [item({}), item({ id: 'b', categoryId: 'nowhere' })];
  expect(sectionsOf('all', categories, items).map(({ id }) => id)).toEqual(['x']);
  expect(sectionsOf('y', categories, items)).toEqual([]);
  expect(sectionsOf('gone', categories, items)).toEqual([]);
});

test('what is no configuration counts for nothing, and a gap in one for no tool', () => {
  expect([null, '<html>', {}, { categories: [], items: {} }].map(readExploreConfig)).toEqual(Array(4).fill(undefined));
  expect(readExploreConfig({ version: 1, categories: [null], items: [null, item({})] })).toMatchObject({ categories: [], items: [{ id: 'a' }] });
});

test('the newest star stands first', () => expect(toggled(toggled(['a'], 'b'), 'a')).toEqual(['b']));

test('a system with a plain name has it in the student’s language', () => {
  expect(formatSystemName({ name: ' Educational System ' }, 'Portail')).toBe('Portail');
  expect(formatSystemName({ name: '本科教务系统' }, 'Portail')).toBe('本科教务系统');
});

test.each([
  ['an empty list', [], []],
  ['no list', 'none', [{ url: 'https://jw.example' }]],
])('%s of systems', (_, educational_systems, expected) => {
  const school = { _id: '1', name: '', educational_systems, educational_system_url: 'https://jw.example' } as unknown as School;
  expect(systemsOf(school)).toEqual(expected);
});
