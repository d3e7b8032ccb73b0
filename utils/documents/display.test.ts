import { formatDate, formatFileSize, formatRelativeTime, getBrandedDocumentFileName, getExtIcon } from './display';

test.each([
  ['PDF', 'picture-as-pdf', 'PDF'],
  ['.docx', 'description', 'Word'],
  ['7z', 'folder-zip', '7Z'],
  ['..pdf', 'insert-drive-file', 'File'],
  ['constructor', 'insert-drive-file', 'File'],
  [undefined, 'insert-drive-file', 'File'],
])('a file "%s" has the sign %s', (ext, name, label) => expect(getExtIcon(ext)).toMatchObject({ name, label }));

test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1024, '1.0 KB'],
  [1048575, '1024.0 KB'],
  [1048576, '1.0 MB'],
  [1073741824, '1.00 GB'],
])('%i bytes read %s', (bytes, text) => expect(formatFileSize(bytes, 'en-US')).toBe(text));

test.each([
  [-5, '刚刚'],
  [0.98, '刚刚'],
  [59, '59分钟前'],
  [60, '1小时前'],
  [24 * 60 - 1, '23小时前'],
  [30 * 24 * 60 - 1, '29天前'],
  [30 * 24 * 60, '2025-09-01'],
])('%d minutes ago reads %s', (minutes, text) => {
  const now = new Date(2025, 9, 1, 8, 5);
  const moment = new Date(now.getTime() - minutes * 60_000);
  expect(formatRelativeTime(moment, undefined, now)).toBe(text);
  expect(formatRelativeTime({ $date: moment.toISOString() }, undefined, now)).toBe(text);
});

test('a moment that can’t be read is no date', () => {
  expect(formatDate({ $date: new Date(2025, 8, 1, 8, 5).getTime() })).toBe('2025-09-01 08:05');
  for (const value of ['abc', null, undefined, {} as never]) expect(formatDate(value) + formatRelativeTime(value)).toBe('----');
});

test.each([
  [' 线代.pdf ', 'MorvikAPP免费分享_线代.pdf'],
  ['MorvikAPP免费分享.pdf', 'MorvikAPP免费分享.pdf'],
  ['  ', 'MorvikAPP免费分享'],
])('"%s" leaves the app as %s', (name, branded) => expect(getBrandedDocumentFileName(name)).toBe(branded));
