import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { cacheOpenFileAsync, cacheOpenFileInfoAsync, fileNameFromUri, sanitizeFileName, toOpenFileInfo } from './open-files';
import { Paths } from './phone-in-a-folder';

jest.mock('./local-files', () => jest.requireActual('./local-files.ts'));
jest.mock('expo-file-system', () => jest.requireActual('./phone-in-a-folder'));

const cache = Paths.cache.uri;
const inbox = `${Paths.document.uri}inbox`;
const handOver = (name: string, content: string) => {
  mkdirSync(inbox, { recursive: true });
  writeFileSync(`${inbox}/${name}`, content);
  return `${inbox}/${name}`;
};

test.each([
  ['content://media/document/msf%3A57', 'msf:57'],
  ['file:///cache/%E8%AF%BE%E8%A1%A8.xlsx?v=2', '课表.xlsx'],
  ['content://docs/tree/primary%3ADownload%2FTerm.pdf', 'Term.pdf'],
  ['file:///cache/C%23%20notes.pdf?sign=a%2Fb', 'C# notes.pdf'],
  ['file:///cache/100%.pdf', 'fallback'],
  ['', 'fallback'],
])('%s is named %s', (uri, name) => expect(fileNameFromUri(uri, 'fallback')).toBe(name));

test.each([
  ['msf:57', 'msf_57'],
  ['..\\..\\a?b.pdf', 'a_b.pdf'],
  ['..', 'imported-file'],
  [' . ', 'imported-file'],
  ['folder/', 'imported-file'],
])('%j is kept as %s', (name, safe) => expect(sanitizeFileName(name)).toBe(safe));

test.each([
  [{ name: 'Report.PDF' }, 'pdf'],
  [{ name: 'notes.backup-copy', mimeType: 'application/pdf' }, 'pdf'],
  [{ name: 'photo', extension: ' ', mimeType: 'image/heic' }, 'heic'],
  [{ name: 'photo' }, ''],
])('%j has the extension %j', (native, ext) => expect(toOpenFileInfo('content://a', '', native).ext).toBe(ext));

test('a handed-over file is copied once; a later one of the same name takes its place', async () => {
  const first = await cacheOpenFileInfoAsync(handOver('term.xlsx', 'first'), '');
  expect(first).toMatchObject({ uri: `${cache}open-files/term.xlsx`, name: 'term.xlsx', size: 5, ext: 'xlsx' });
  expect(await cacheOpenFileAsync(first.uri, '')).toBe(first.uri);

  expect(await cacheOpenFileAsync(handOver('term.xlsx', 'second'), '')).toBe(first.uri);
  expect(readFileSync(first.uri, 'utf8')).toBe('second');
  await expect(cacheOpenFileAsync(handOver('empty.xlsx', ''), '')).rejects.toThrow('empty or unreadable');
});

test('a file whose address is a mere number gets its ending from its kind', async () => {
  const file = await cacheOpenFileInfoAsync(handOver('57', 'table'), 'Imported Document');
  expect(file).toMatchObject({ uri: `${cache}open-files/Imported%20Document.xls`, name: 'Imported Document.xls', ext: 'xls' });
});

test('no address leads out of the folder, or costs a file that lies in it', async () => {
  const kept = await cacheOpenFileAsync(handOver('kept.pdf', 'kept'), '');
  const secret = handOver('secret.txt', 'secret');
  const detour = `${cache}open-files/../../files/inbox/secret.txt`;

  expect(await cacheOpenFileAsync(detour, '')).toBe(`${cache}open-files/secret.txt`);
  expect(await cacheOpenFileAsync(`${cache}open-files/../open-files/kept.pdf`, '')).toBe(kept);
  await expect(cacheOpenFileAsync(`${cache}open-files/..`, '')).rejects.toThrow();

  expect(readFileSync(kept, 'utf8')).toBe('kept');
  expect(existsSync(secret)).toBe(true);
  expect(readdirSync(cache).filter((name) => name.endsWith('.part'))).toEqual([]);
});
