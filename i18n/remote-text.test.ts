import { getSystemLanguage } from './device-language';
import { collectRemoteTextForSearch, resolveRemoteArray, resolveRemoteText } from './remote-text';

test.each([
  ['zh_TW', 'zh-TW'],
  ['zh-Hant-HK', 'zh-TW'],
  ['zh-HK', 'zh-TW'],
  ['zh-MO', 'zh-CN'],
  ['zh-Hans-HK', 'zh-CN'],
  ['en-GB', 'en-US'],
  ['ja', 'ja-JP'],
  ['pt-BR', 'en-US'],
  ['constructor', 'en-US'],
  ['', 'en-US'],
])('a device that speaks "%s" gets %s', (tag, language) => {
  expect(getSystemLanguage([{ languageTag: tag }])).toBe(language);
});

test.each([
  ['a plain text', 'Library', 'ja-JP', 'Library'],
  ['the script form', { 'en-US': 'Library', 'zh-Hant': '圖書館' }, 'zh-TW', '圖書館'],
  ['English before Chinese', { 'zh-CN': '图书馆', 'en-US': 'Library' }, 'fr-FR', 'Library'],
  ['whatever there is', { ko: '도서관' }, 'ja-JP', '도서관'],
  ['the plain field when all is blank', { 'en-US': ' ' }, 'en-US', 'fallback'],
  ['the plain field when nothing came', undefined, 'en-US', 'fallback'],
])('a text of the server: %s', (_, value, language, shown) => {
  expect(resolveRemoteText(value, language, 'fallback')).toBe(shown);
});

test('lists are chosen by language; a plain one has none', () => {
  expect(resolveRemoteArray({ 'en-US': [], 'zh-CN': ['考试'] }, 'en-US')).toEqual(['考试']);
  expect(resolveRemoteArray(['exam'], 'en-US', ['fallback'])).toEqual(['fallback']);
});

test('a search finds a name in every language', () => {
  expect(collectRemoteTextForSearch({ 'en-US': 'Library', 'zh-CN': '图书馆' }, 'BIB')).toBe('BIB Library 图书馆');
});
