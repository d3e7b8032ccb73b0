import { isTabPath, routeOfSystemLink, takeDocumentToken, vuqUrlToInAppPath } from './links';

jest.mock('expo-constants', () => ({
  expoConfig: {
    android: { package: 'com.brelmot.vuq' },
    extra: { douyinClientKey: 'aw1234567890abcd', douyinCallbackHost: 'callback.example' },
  },
}));

const fileOpen = (uri: string) => `/file-open?uri=${encodeURIComponent(uri)}`;

test.each([
  ['vuq://schedule', '/(tabs)/schedule'],
  ['vuq:///schedule?week=3', '/(tabs)/schedule?week=3'],
  ['vuq://schedule-import', '/schedule-import'],
  ['vuq:///(tabs)/schedule-settings?a=1', '/schedule-settings?a=1'],
  ['vuq:///(tabs)/explore', '/(tabs)/explore'],
  ['vuq://login?from=share', '/login?from=share'],
  ['vuq://shortcut-done', undefined],
  ['vuq://settings', undefined],
  ['vuq://downloads/schedule.xlsx', undefined],
  ['https://example.com/schedule', undefined],
  ['vuq://oauth-callback?code=1', undefined],
])('%s opens the page %s', (link, page) => {
  expect(vuqUrlToInAppPath(link)).toBe(page);
  // The router finds pages by itself.
  if (page) expect(routeOfSystemLink(link)).toBe(link);
});

test.each([
  ['vuq://notes/week1.pdf', fileOpen('file:///notes/week1.pdf')],
  ['vuq://downloads/schedule.xlsx', fileOpen('file:///downloads/schedule.xlsx')],
  ['content://mail/file 1?a=b', fileOpen('content://mail/file 1?a=b')],
  ['vuq://document-detail?id=7&token=secret', '/(tabs)'],
  ['/document-detail?id=7', '/(tabs)'],
  ['vuq:///', 'vuq:///'],
  ['vuq://shortcut-done', null],
  // The router would read another page in these.
  ['vuq://partner/schedule', fileOpen('file:///partner/schedule')],
  ['vuq://expo-development-client/schedule?url=a://settings', fileOpen('file:///expo-development-client/schedule?url=a://settings')],
  ['vuq:/settings?url=https://x.example', null],
  ['any://explore-webview-plus?url=https://x.example', null],
  // Answers to the sign-in
  ['aw1234567890abcd://x?code=1', null],
  ['https://callback.example/oauth?code=1', null],
  ['/oauth-callback?code=1', null],
  ['tencent1234://qzapp/x', null],
  // What only this app can read
  ['vuq://data/data/com.brelmot.vuq/databases/RKStorage', null],
  ['vuq:////data/user/0/x', null],
  ['file:///storage/../data/x.pdf', null],
  ['file:///storage/%252e%252e/data/x.pdf', null],
  ['file:///proc/self/root/data/data/x.pdf', null],
  ['file:///storage/emulated/0/Android/data/com.brelmot.vuq/files/x.pdf', null],
  ['content://0@com.brelmot.vuq.FileSystemFileProvider/cached/x.pdf', null],
  ['vuq://schedule-import-excel?uri=file%3A%2F%2F%2Fdata%2Fdata%2Fx.xlsx', null],
  ['vuq://schedule-import-excel?a=1%26uri%3Dfile%3A%2F%2F%2Fdata%2Fdata%2Fx.xlsx', null],
  ['vuq://schedule-import-excel?uri=file%3A%2F%2F%2Fdata%2Fdata%2Fx.xlsx&a=%ZZ', null],
  ['vuq://schedule-import-excel?uri=file:///da%2509ta/data/x.xlsx', null],
  ['file:///d%61ta/data/x.pdf?%FF', null],
])('the system’s link %s leads to %s', (link, route) => {
  expect(routeOfSystemLink(link)).toBe(route);
  if (route === null) expect(vuqUrlToInAppPath(link)).toBeUndefined();
});

test('a document’s link loses its token, and nothing else', () => {
  expect(takeDocumentToken('vuq://document-detail?token=%20abc%20&id=7')).toEqual({
    link: 'vuq://document-detail?id=7',
    token: 'abc',
  });
  expect(takeDocumentToken('vuq:///document-detail?token=abc')).toEqual({ link: 'vuq:///document-detail', token: 'abc' });
  for (const link of ['vuq://document-detail?token=', 'vuq://login?token=abc', 'https://x.example/document-detail?token=a']) {
    expect(takeDocumentToken(link)).toEqual({ link });
  }
});

test.each([
  ['/', true],
  ['/(tabs)', true],
  ['/schedule?week=3', true],
  ['/(tabs)/profile', true],
  ['/schedule-import', false],
  ['/explore-entry', false],
  ['/messages', false],
])('%s is a tab: %s', (path, isTab) => expect(isTabPath(path)).toBe(isTab));
