import { isSearchPage, readTypedAddress } from './address';

test.each([
  [' jw.school\u200B.example\u00A0', 'https://jw.school.example'],
  ['jw.school.example:8080/login', 'https://jw.school.example:8080/login'],
  ['jw.school.example:8080', 'https://jw.school.example:8080'],
  ['HTTP://jw.school.example', 'HTTP://jw.school.example'],
  ['webvpn+app:open', 'webvpn+app:open'],
  [' \uFEFF', ''],
])('typed as %j', (typed, address) => {
  expect(readTypedAddress(typed)).toBe(address);
});

test.each([
  ['https://cn.BING.com/search?q=x', true],
  ['https://chat.baidu.com/search?word=x', true],
  ['https://jw.school.example/login?from=bing.com', false],
  ['', false],
])('a search page: %s', (address, is) => {
  expect(isSearchPage(address)).toBe(is);
});
