import { beginning } from './beginning';

test.each([
  ['Lin', 'Lin'],
  ['Linnea', 'Linn'],
  ['Lin🎓', 'Lin'],
  ['👍👍🏽', '👍'],
  ['🇫🇷🇪🇸', '🇫🇷'],
  ['A👩‍🎓', 'A'],
  ['noe\u0301l', 'noe\u0301'],
])('four units of %s', (text, start) => {
  expect(beginning(text, 4)).toBe(start);
});
