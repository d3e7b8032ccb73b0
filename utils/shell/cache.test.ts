import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { Image } from 'expo-image';
import { Paths } from '@/utils/files/phone-in-a-folder';
import { calculateCacheSize, clearCache, formatFileSize } from './cache';

jest.mock('@/utils/files/local-files', () => jest.requireActual('@/utils/files/local-files.ts'));
jest.mock('expo-file-system', () => jest.requireActual('@/utils/files/phone-in-a-folder'));
jest.mock('expo-image', () => ({ Image: { clearDiskCache: jest.fn(), clearMemoryCache: jest.fn() } }));

test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1152, '1.13 KB'],
  [1_048_575, '1024 KB'],
  [1_234_567, '1.18 MB'],
  [5 * 1024 ** 4, '5120 GB'],
])('%i bytes read %s', (bytes, text) => expect(formatFileSize(bytes, 'en-US')).toBe(text));

test('clearing deletes what can be fetched again, also when one part fails, and nothing else', async () => {
  const keep = (folder: string, name: string) => {
    mkdirSync(folder, { recursive: true });
    writeFileSync(`${folder}/${name}`, 'x'.repeat(100));
    return `${folder}/${name}`;
  };
  expect(await calculateCacheSize()).toBe(0);
  const opened = keep(`${Paths.cache.uri}open-files`, 'term.xlsx');
  const background = keep(`${Paths.cache.uri}background-media/a/b`, 'sea.jpg');
  const font = keep(`${Paths.document.uri}custom-fonts`, 'font.ttf');
  const download = keep(`${Paths.document.uri}browser-downloads`, 'list.pdf');
  expect(await calculateCacheSize()).toBe(200);

  jest.mocked(Image.clearMemoryCache).mockResolvedValue(true);
  jest.mocked(Image.clearDiskCache).mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  expect(await clearCache()).toBe(false);
  expect([opened, background, font, download].map(existsSync)).toEqual([false, false, true, true]);
  expect(await clearCache()).toBe(true);
});
