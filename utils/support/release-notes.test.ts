import {
  extractReleaseInfoFromAppStorePage,
  formatReleaseDate,
  getPreferredStorefronts,
  loadReleaseInfo,
  olderVersions,
} from './release-notes';

const item = (version: string, date: string, text: string) => ({
  $kind: 'TitledParagraph',
  text,
  primarySubtitle: version,
  secondarySubtitle: date,
});

const newest = item('版本 3.2.0', '2026-03-01', 'Braces } and "quotes" \\ in notes');
const older = item('3.1.0', '2026-01-10', 'First line\r\nsecond');
const recent = {
  items: [newest],
  seeAllAction: { pageData: { shelves: [{ title: null }, { items: [newest, older, older, item('', '2025-01-01', '')] }] } },
};
const expected = {
  version: '3.2.0',
  releaseNotes: 'Braces } and "quotes" \\ in notes',
  releaseDate: '2026-03-01',
  versionHistory: [
    { version: '3.2.0', date: '2026-03-01', notes: 'Braces } and "quotes" \\ in notes' },
    { version: '3.1.0', date: '2026-01-10', notes: 'First line\nsecond' },
  ],
};

test.each([
  ['whole', `{"mostRecentVersion" : ${JSON.stringify(recent)},"privacyHeader":{}}`, expected],
  ['cut off', `{"mostRecentVersion":${JSON.stringify(recent).slice(0, -3)}`, expected],
  ['cut off, and names its parts first', `{"order":["mostRecentVersion","privacyHeader"],"mostRecentVersion":${JSON.stringify(recent).slice(0, -3)}`, expected],
  ['without the versions', '<html>"privacyHeader"</html>', null],
])('the versions are read from a product page that is %s', (_, html, notes) => {
  expect(extractReleaseInfoFromAppStorePage(html)).toEqual(notes);
});

test('a page that only looks like a list of versions is read in one pass', () => {
  const html = `"mostRecentVersion"${'"$kind":"TitledParagraph","text":"…",'.repeat(40_000)}`;
  const { user } = process.cpuUsage();
  expect(extractReleaseInfoFromAppStorePage(html)).toBeNull();
  expect(process.cpuUsage().user - user).toBeLessThan(1_000_000);
});

test('the newest version isn’t told twice', () => {
  expect(olderVersions(expected).map(({ version }) => version)).toEqual(['3.1.0']);
  expect(olderVersions({ ...expected, releaseNotes: 'Other words' })).toHaveLength(2);
});

test.each([
  ['2025-03-01', '3/1/2025'],
  ['2025-03-01T12:00:00Z', '3/1/2025'],
  [' Sep 1 ', 'Sep 1'],
  ['3 days ago', '3 days ago'],
  [undefined, ''],
])('the day "%s" is shown as "%s"', (date, shown) => {
  expect(formatReleaseDate(date, 'en-US')).toBe(shown);
});

describe('the stores of the countries', () => {
  const fetchBefore = globalThis.fetch;
  afterEach(() => void (globalThis.fetch = fetchBefore));

  test('are asked one after another, until one knows the app', async () => {
    const asked: string[] = [];
    globalThis.fetch = async (address) => {
      const country = new URL(String(address), 'http://store.example').searchParams.get('country')!;
      asked.push(country);
      if (country === 'kr') return new Response('', { status: 404 });
      const results = country === 'us' ? [{ version: '3.2.0', releaseDate: '2026-03-01' }] : [];
      return Response.json({ results });
    };
    expect(getPreferredStorefronts('zh-TW')).toEqual(['cn', 'tw', 'us']);
    expect(await loadReleaseInfo('ko-KR')).toMatchObject({ version: '3.2.0', storefront: 'us', versionHistory: [] });
    expect(asked).toEqual(['kr', 'us']);
  });
});
