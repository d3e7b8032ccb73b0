import { statSync } from 'node:fs';
import { handleMediaLoadError, loadBackgroundMedia } from './background-media';

// The phone's own files, in a folder of this computer.
jest.mock('./media-files', () => jest.requireActual('./media-files.ts'));
jest.mock('expo-file-system', () => {
  const { existsSync, mkdirSync, mkdtempSync, renameSync, rmSync, statSync, writeFileSync } =
    jest.requireActual<typeof import('node:fs')>('node:fs');
  const { join } = jest.requireActual<typeof import('node:path')>('node:path');
  const { tmpdir } = jest.requireActual<typeof import('node:os')>('node:os');
  class Entry {
    uri: string;
    constructor(...parts: (string | Entry)[]) {
      this.uri = join(...parts.map((part) => (typeof part === 'string' ? part : part.uri)));
    }
    get exists() {
      return existsSync(this.uri);
    }
    get size() {
      return this.exists ? statSync(this.uri).size : 0;
    }
    create = () => mkdirSync(this.uri, { recursive: true });
    delete = () => rmSync(this.uri, { recursive: true });
    move = async (to: Entry) => renameSync(this.uri, to.uri);
    /** As on the phone, a download that breaks off leaves a part of the file behind. */
    static downloadFileAsync = async (_url: string, to: Entry) => {
      const answer = mockAnswers.shift();
      if (answer === 404) throw new Error('response has status: 404');
      writeFileSync(to.uri, answer === 'broken off' ? 'half' : String(answer));
      if (answer === 'broken off') throw new Error('unexpected end of stream');
    };
  }
  return { File: Entry, Directory: Entry, Paths: { cache: mkdtempSync(join(tmpdir(), 'media-')) } };
});

/** What the server sends, download by download. */
const mockAnswers: (string | 404)[] = [];

const remoteUrl = 'https://cdn.example/sea';
const load = (tableId: string) => loadBackgroundMedia({ mediaType: 'image', remoteUrl, tableId });

test.each<[string, string | 404]>([
  ['missing', 404],
  ['empty', ''],
  ['half', 'broken off'],
])('a %s file is fetched again the next time', async (tableId, answer) => {
  mockAnswers.push(answer, 'whole picture');
  expect(await load(tableId)).toBe(remoteUrl);
  expect(await load(tableId)).toMatch(/bg_\w+\.jpg$/);
  expect(await load(tableId)).toMatch(/bg_\w+\.jpg$/);
  expect(mockAnswers).toEqual([]);
});

test('two screens that show one picture fetch it once', async () => {
  mockAnswers.push('whole picture');
  const [first, second] = await Promise.all([load('shared'), load('shared')]);
  expect(first).toBe(second);
});

test("a picture that doesn't show is replaced by a new copy", async () => {
  mockAnswers.push('not a picture', 'whole picture');
  const shown = await load('repaired');
  const setLocalUri = jest.fn();
  await handleMediaLoadError({
    mediaType: 'image',
    remoteUrl,
    currentTableId: 'repaired',
    retryCountRef: { current: 0 },
    isRedownloadingRef: { current: false },
    setLocalUri,
  });
  expect(setLocalUri.mock.calls).toEqual([[shown]]);
  expect(statSync(shown).size).toBe('whole picture'.length);
});
