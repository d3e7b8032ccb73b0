import { createHmac } from 'node:crypto';
import { debugPasswordOf } from './debug-password';

test('the debug page has another password each day, and none without a key', () => {
  const morning = new Date(2025, 8, 1, 0, 5);
  const expected = createHmac('sha256', 'key').update('2025-09-01').digest().subarray(0, 12).toString('base64');
  expect(debugPasswordOf(morning, 'key')).toBe(expected);
  expect(debugPasswordOf(new Date(2025, 8, 1, 23, 55), 'key')).toBe(expected);
  expect(debugPasswordOf(new Date(2025, 8, 2), 'key')).not.toBe(expected);
  expect(debugPasswordOf(morning, '')).toBeUndefined();
});
