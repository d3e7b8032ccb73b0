import { formatDate, formatNumber, inBrackets } from './writing';

test.each([
  ['zh-CN', '2026/10/9 08:05', '3.46', '学分（选填）'],
  ['en-US', '10/9/2026, 08:05 AM', '3.46', '学分 (选填)'],
  ['fr-FR', '09/10/2026 08:05', '3,46', '学分 (选填)'],
  ['es-ES', '9/10/2026, 08:05', '3,46', '学分 (选填)'],
] as const)('%s writes %s', (language, moment, number, bracketed) => {
  expect(formatDate(new Date(2026, 9, 9, 8, 5), language, 'moment')).toBe(moment);
  expect(formatNumber(3.456, language)).toBe(number);
  expect('学分' + inBrackets('选填', language)).toBe(bracketed);
});
