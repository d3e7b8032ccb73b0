import { DEFAULT_HOME_MODULES, LEGACY_DEFAULT_HOME_MODULES, mergeHomeModules } from './modules';

/** "weather timeline -progress": a minus for a hidden module. */
const inWords = (stored: string | null, isOwnChoice?: boolean) =>
  mergeHomeModules(stored, isOwnChoice)
    .map(({ id, enabled }) => (enabled ? id : `-${id}`))
    .join(' ');

test.each([
  ['nothing stored', null, 'weather -progress -shortcuts timeline -todaySchedule'],
  ['no list', '{"id":"weather"}', 'weather -progress -shortcuts timeline -todaySchedule'],
  ['an early version', '[{"id":"overview","enabled":false}]', '-weather -progress -shortcuts timeline -todaySchedule'],
  [
    'unknown, doubled and missing modules',
    '[null,{"id":"todaySchedule"},{"id":"horoscope"},{"id":"todaySchedule","enabled":false},{"id":"weather","enabled":false}]',
    'todaySchedule -weather -progress -shortcuts timeline',
  ],
])('%s', (_, stored, layout) => expect(inWords(stored)).toBe(layout));

test('the former default gives way once; later it is a choice like any other', () => {
  const former = JSON.stringify(LEGACY_DEFAULT_HOME_MODULES);
  expect(mergeHomeModules(former)).toEqual(DEFAULT_HOME_MODULES);
  expect(mergeHomeModules(former, true)).toEqual(LEGACY_DEFAULT_HOME_MODULES);
});
