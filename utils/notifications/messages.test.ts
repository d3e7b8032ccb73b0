import { getNestedValue } from '@/i18n/lookup';
import { loadTable } from '@/i18n/tables';
import { formatMessageTime, getActionTarget, getMessageSign, summarizeMessage } from './messages';

test('the type of a message gives its sign', async () => {
  const texts = await loadTable('en-US');
  const signs = ['SYSTEM_NOTICE', 'system_event', 'Tips', 'Schedule', 'reply', undefined].map(
    (type) => getMessageSign(type, (key) => getNestedValue(texts, key)).icon,
  );
  expect(signs).toEqual(['megaphone', 'gift', 'information-circle', 'school', 'notifications', 'notifications']);
});

test('a row shows the beginning of the text and the time', () => {
  expect(summarizeMessage('a'.repeat(28))).toBe('a'.repeat(28));
  expect(summarizeMessage('a'.repeat(29))).toBe(`${'a'.repeat(28)}...`);
  expect(summarizeMessage(`${'a'.repeat(27)}🎓 today`)).toBe(`${'a'.repeat(27)}...`);
  expect(formatMessageTime('2026-03-07T09:05:00', 'en-US')).toBe('03-07 09:05');
  expect(formatMessageTime('2026-03-07T09:05:00', 'fr-FR')).toBe('07/03 09:05');
  for (const time of [undefined, '', 'soon']) expect(formatMessageTime(time, 'en-US')).toBe('');
});

test.each([
  ['path', '/schedule', '/schedule'],
  ['path', 'schedule-import?mode=grade', '/schedule-import?mode=grade'],
  ['path', '//elsewhere.example', undefined],
  ['path', 'https://elsewhere.example', undefined],
  ['url', 'https://library.example.edu/', 'https://library.example.edu/'],
  ['deeplink', 'campuscard://top-up', 'campuscard://top-up'],
  ['url', 'JavaScript:alert(1)', undefined],
  ['url', 'data:text/html,<script>', undefined],
  ['deeplink', 'file:///etc/hosts', undefined],
] as const)('the button of a message: %s %s', (type, value, target) => {
  expect(getActionTarget(type, value)).toBe(target);
});
