import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { Paths } from '@/utils/files/phone-in-a-folder';
import { downloadAndOpen } from './page-files';

jest.mock('./fetch-file', () => jest.requireActual('./fetch-file.ts'));
jest.mock('@/utils/files/local-files', () => jest.requireActual('../files/local-files.ts'));
jest.mock('@/utils/files/open-file', () => jest.requireActual('../files/open-file.ts'));
jest.mock('@/utils/shell/open-outside', () => jest.requireActual('../shell/open-outside.ts'));
jest.mock('expo-file-system', () => jest.requireActual('../files/phone-in-a-folder'));
jest.mock('expo-file-system/legacy', () => ({ getContentUriAsync: async (uri: string) => uri }));
jest.mock('expo/fetch', () => ({ fetch: async (url: string) => mockAnswer(url) }));
jest.mock('expo-intent-launcher', () => ({
  startActivityAsync: async (_: string, { data }: { data: string }) => mockSeen.push(decodeURIComponent(data.split('/').at(-1)!)),
}));
jest.mock('expo-web-browser', () => ({ openBrowserAsync: async (url: string) => mockSeen.push(url) }));

/** The files that were opened, and the addresses that were left to the phone's browser. */
const mockSeen: string[] = [];

/** Of a long file, as far as it was loaded. */
let mockPieces = 0;

function mockAnswer(url: string) {
  const status = url.includes('gone') ? 404 : 200;
  const pull = (stream: ReadableStreamDefaultController) => (++mockPieces < 50 ? stream.enqueue(new Uint8Array(99)) : stream.close());
  if (url.includes('film')) return new Response(new ReadableStream({ pull }));
  const type = url.includes('members') ? 'text/html; charset=utf-8' : 'application/pdf';
  return new Response(url, { status, headers: { 'Content-Type': type, 'Content-Length': url.includes('half') ? '99' : '9' } });
}

test('a file is kept once, beside another one of its name; an error, a sign-in page, half a file or what comes too late is none', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const screen = { state: { get: () => ({ busy: false }), set() {} }, webView: { current: {} } };
  await downloadAndOpen(screen, 'https://lib.example/first/list[A].pdf');
  await downloadAndOpen(screen, 'https://lib.example/second/list[A].pdf');
  await downloadAndOpen(screen, 'https://lib.example/second/list[A].pdf');
  await downloadAndOpen(screen, 'https://lib.example/gone.pdf#/?token=secret');
  await downloadAndOpen(screen, 'https://lib.example/members.pdf');
  await downloadAndOpen(screen, 'https://lib.example/half.pdf');
  await downloadAndOpen({ ...screen, webView: { current: null } }, 'https://lib.example/left-behind.pdf');
  // Neither one that nobody waits for nor one that the phone has no room for is loaded to its end.
  await downloadAndOpen({ ...screen, webView: { current: null } }, 'https://lib.example/film.mp4');
  await downloadAndOpen(screen, 'https://lib.example/film.mp4');
  expect(mockPieces).toBeLessThan(50);
  for (const version of ['', '?2']) await downloadAndOpen(screen, `https://lib.example/${'线性代数'.repeat(30)}.pdf${version}`);

  expect(mockSeen).toEqual([
    'list[A].pdf',
    'list[A] (1).pdf',
    'list[A] (1).pdf',
    'https://lib.example/gone.pdf#/',
    'https://lib.example/members.pdf',
    'https://lib.example/half.pdf',
    expect.stringMatching(/^(线性代数)+.*\.pdf$/),
    expect.stringMatching(/^(线性代数)+.* \(1\)\.pdf$/),
  ]);
  const folder = `${Paths.document.uri}browser-downloads`;
  expect(existsSync(folder) && readdirSync(folder).sort().slice(0, 2)).toEqual(['list[A] (1).pdf', 'list[A].pdf']);
  expect(readFileSync(`${folder}/list[A].pdf`, 'utf8')).toContain('first');
});
