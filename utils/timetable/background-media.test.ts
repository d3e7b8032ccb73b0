import { readFileSync } from 'node:fs';
import { downloads } from '@/utils/files/phone-in-a-folder';
import { handleMediaLoadError, loadBackgroundMedia } from './background-media';

// The phone's own files, in a folder of this computer.
jest.mock('@/utils/files/local-files', () => jest.requireActual('../files/local-files.ts'));
jest.mock('expo-file-system', () => jest.requireActual('@/utils/files/phone-in-a-folder'));

const remoteUrl = 'https://cdn.example/100% sea%20view.jpg?w=600|slim';
const load = (tableId: string) => loadBackgroundMedia({ mediaType: 'image', remoteUrl, tableId });

test.each<[string, string | 404]>([
  ['missing', 404],
  ['empty', ''],
  ['half', 'broken off'],
  ['huge', 'film '.repeat(999)],
])('a %s file is fetched again the next time', async (tableId, answer) => {
  downloads.push(answer, 'whole picture');
  expect(await load(tableId)).toBe(remoteUrl);
  expect(await load(tableId)).toMatch(/bg_\w+\.jpg$/);
  expect(await load(tableId)).toMatch(/bg_\w+\.jpg$/);
  expect(downloads).toEqual([]);
});

test('two screens that show one picture fetch it once', async () => {
  downloads.push('whole picture');
  const [first, second] = await Promise.all([load('shared'), load('shared')]);
  expect(first).toBe(second);
});

test.each<[string, string | 404, string]>([
  ["that doesn't show is replaced by a new copy", 'whole picture', 'whole picture'],
  ['keeps its copy as long as there is no other', 404, 'first copy'],
])('a picture %s, and is loaded once more', async (tableId, answer, kept) => {
  downloads.push('first copy', answer);
  const shown = await load(tableId);
  const setLocalUri = jest.fn();
  await handleMediaLoadError({
    mediaType: 'image',
    remoteUrl,
    currentTableId: tableId,
    retryCountRef: { current: 0 },
    isRedownloadingRef: { current: false },
    setLocalUri,
  });
  expect(setLocalUri.mock.calls).toEqual([[''], [shown]]);
  expect(readFileSync(shown, 'utf8')).toBe(kept);
});
