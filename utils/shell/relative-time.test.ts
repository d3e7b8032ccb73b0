import { formatRelativeTime, type RelativeTimeRules } from './relative-time';

const NOW = new Date(2026, 8, 1, 12);
const ago = (seconds: number) => new Date(NOW.getTime() - seconds * 1000);
const HOUR = 3600;

test.each<[time: Date | string, rules: RelativeTimeRules, expected: string]>([
  [ago(59), {}, 'Just now'],
  [ago(-HOUR), {}, 'Just now'],
  ['soon', {}, 'Just now'],
  [ago(59), { countsFirstMinute: true }, '1m ago'],
  [ago(HOUR - 1), {}, '59m ago'],
  [ago(HOUR), { short: true }, '1 h'],
  [ago(24 * HOUR), {}, '1d ago'],
])('%p by the rules %j reads as %s', (time, rules, expected) => {
  expect(formatRelativeTime(time, rules, NOW)).toBe(expected);
});
