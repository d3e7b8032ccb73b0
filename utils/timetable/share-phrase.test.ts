import { buildSharePhrase, parseShareCodeFromText } from './share-phrase';

test.each([
  [buildSharePhrase('aB3dE6'), 'aB3dE6'],
  ['Look! 【课表分享】\n20CharactersLongCode and more', '20CharactersLongCode'],
  ['【课表分享】 … 【课表分享】x1!', 'x1'],
  ['  AB12 ', 'AB12'],
  ['abc', null],
  ['a-bare-code', null],
  ['12345678901234567', null],
  ['', null],
  [undefined, null],
  [1234, null],
])('%j holds the share code %s', (text, code) => expect(parseShareCodeFromText(text)).toBe(code));
