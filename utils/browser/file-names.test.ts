import { isGoogleAdsUrl } from './ads';
import {
  extFromMime,
  getFilenameFromContentDisposition,
  guessFilenameFromUrl,
  isDownloadLikeUrl,
  nameOfBlob,
  readImageDataUrl,
  sanitizeFilename,
} from './file-names';
import { withoutSession } from './session-address';

test.each([
  [`attachment; filename="algebra.pdf"; filename*=UTF-8''%E4%BB%A3%E6%95%B0.pdf`, '代数.pdf'],
  ['attachment; filename="my notes.pdf"', 'my notes.pdf'],
  ['attachment; filename=notes.pdf; size=3', 'notes.pdf'],
  ['inline', ''],
])('%s names the file %j', (header, name) => expect(getFilenameFromContentDisposition(header)).toBe(name));

test.each([
  [' ../../token ', '.._.._token'],
  ['a\\b\u0000.pdf', 'a_b_.pdf'],
  ['..', ''],
  ['  ', ''],
])('%j is kept as %j', (name, safe) => expect(sanitizeFilename(name)).toBe(safe));

test.each([
  ['https://lib.example/lists/%E5%86%AC.pdf?v=2', '冬.pdf'],
  ['https://lib.example/lists/', 'lists'],
  ['https://lib.example/', ''],
  ['https://lib.example/100%.pdf', '100%.pdf'],
])('%s leads to %j', (url, name) => expect(guessFilenameFromUrl(url)).toBe(name));

test.each([
  ['https://a.example/Plan.PDF', true],
  ['https://a.example/get?name=map.png', true],
  ['https://a.example/get?Download=True', true],
  ['https://www.docs.example/', false],
  ['https://a.example/about', false],
])('%s is a file: %s', (url, is) => expect(isDownloadLikeUrl(url)).toBe(is));

test.each([
  ['Application/PDF; charset=utf-8', 'pdf'],
  ['application/vnd.ms-excel.sheet.macroEnabled.12', 'xls'],
  ['application/x-7z', '7z'],
  ['image/jpeg', 'jpg'],
  ['image/svg+xml', undefined],
])('%s ends in %s', (mime, ending) => expect(extFromMime(mime)).toBe(ending));

test('a file that a page made gets a whole name', () => {
  const pdf = 'JVBERi0xLjQ=';
  expect(nameOfBlob('report', 'application/pdf', '', 7)).toBe('report.pdf');
  expect(nameOfBlob('', '', pdf, 7)).toBe('blob_7.pdf');
  expect(nameOfBlob('..', '', 'AAAAAAAA', 7)).toBe('blob_7.bin');
  expect(nameOfBlob('notes.final', 'application/pdf', pdf, 7)).toBe('notes.final');
  expect(readImageDataUrl('data:image/svg+xml;charset=utf-8;base64,PHN2Zz4=')).toEqual({
    mimeType: 'image/svg+xml',
    ending: 'svg',
    base64: 'PHN2Zz4=',
  });
  expect(readImageDataUrl('data:text/html;base64,PHN2Zz4=')).toBeUndefined();
});

test('no page keeps the app busy with a picture that is none', () => {
  const { user } = process.cpuUsage();
  expect(readImageDataUrl(`data:image/${'a'.repeat(200_000)}`)).toBeUndefined();
  expect(process.cpuUsage().user - user).toBeLessThan(1_000_000);
});

test('advertising is known by its host, and in searches by its path', () => {
  const filter = { hosts: ['ads.example'], searchHost: 'search.example' };
  const isAd = (url: string) => isGoogleAdsUrl(url, filter);
  expect(['https://ads.example/a', 'https://x.ADS.example/', 'https://www.search.example/aclk?a=1'].filter(isAd)).toHaveLength(3);
  expect(
    ['https://badads.example/', 'https://search.example/aclk', 'https://www.search.example/?q=/aclk', 'ads.example'].filter(isAd),
  ).toEqual([]);
});

test('an address is shown without whose page it is', () => {
  expect(withoutSession('https://m.example/?token=t&a=1#/books?appAuthContext=1&token=t&id=3')).toBe(
    'https://m.example/?a=1#/books?id=3',
  );
  expect(withoutSession('https://m.example/#/?appAuthContext=1&token=t')).toBe('https://m.example/#/');
  expect(withoutSession('https://m.example/a%20b?x=%7e#top')).toBe('https://m.example/a%20b?x=%7e#top');
});
