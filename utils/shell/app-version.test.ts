import { compareAppVersion, meetsVersionRequirement } from './app-version';

test.each([
  ['1.10', '1.9', 1],
  ['1.2', '1.2.0', 0],
  ['', '0.0.1', -1],
  ['2.0.0-beta', '2.0.0', 0],
  ['rc1.5', '0.5', 0],
])('version %j against %j is %i', (a, b, order) => {
  expect(compareAppVersion(a, b)).toBe(order);
});

test('what needs a newer app, or a newer update of it, is not met', () => {
  const running = { version: '1.2.0', updateCreatedAt: new Date('2026-03-01T00:00:00Z') };
  const meets = (item: Parameters<typeof meetsVersionRequirement>[0], on = running) =>
    meetsVersionRequirement(item, on);
  expect(meets(undefined)).toBe(true);
  expect(meets({ min_app_version: '1.2' })).toBe(true);
  expect(meets({ min_app_version: '1.2.1' })).toBe(false);
  expect(meets({ min_update_created_at: '2026-03-01T00:00:00Z' })).toBe(true);
  expect(meets({ min_update_created_at: '2026-03-02T00:00:00Z' })).toBe(false);
  expect(meets({ min_update_created_at: 'soon' })).toBe(true);
  expect(meetsVersionRequirement({ min_update_created_at: '2020-01-01' }, { ...running, updateCreatedAt: null })).toBe(false);
});
