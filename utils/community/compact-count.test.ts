import { formatCompactCount } from './compact-count';

test.each([
  [undefined, '0'],
  [999, '999'],
  [1000, '1.0k'],
  [1250, '1.3k'],
  // Just below 1.95, as the phone holds it.
  [1950, '1.9k'],
  [9999, '10.0k'],
  [12_300, '1.2w'],
  [99_999, '10.0w'],
  [123_456, '12w'],
])('%s reads %s', (count, text) => {
  expect(formatCompactCount(count)).toBe(text);
});
