import { stored } from '@/utils/storage/stored';
import { appendWebViewAuthContext, isAuthContextHostAllowed, mayFollow, routeMarketplaceConversation } from './auth-context';
import { createHostApi, isFromOwner, loadPageScript, runExplorePageScript } from './dynamic-page';
import { appendActionParams, encodeForScript, fillTemplate } from './templates';

test('what a student gave stays one value of the address', () => {
  expect(fillTemplate('/find?q={{word}}&l={{  lang }}&x={{a-b}}', { word: 'a b&c' })).toBe('/find?q=a%20b%26c&l=&x={{a-b}}');
  const params = { 'the word': '{{ word }}', none: '{{ none }}', n: 3 };
  expect(appendActionParams('https://a.example/?x=1', params, { word: '词' })).toBe(
    'https://a.example/?x=1&the%20word=%E8%AF%8D&n=3',
  );
  expect(appendActionParams('https://a.example/#top', { none: '{{ none }}' }, {})).toBe('https://a.example/#top');
});

test('a pasted text never becomes a part of the script', () => {
  const goBack = jest.fn();
  const script = `(React, RN, Host) => { const q = '{{ q }}'; return () => decodeURIComponent(q); };`;
  const filled = fillTemplate(script, { q: "'-Host.goBack()-'" }, encodeForScript);
  const Page = runExplorePageScript(filled, {}, createHostApi({ goBack })) as unknown as () => string;
  expect(Page()).toBe("'-Host.goBack()-'");
  expect(goBack).not.toHaveBeenCalled();
});

test.each([
  ['https://tools.example/a.js', 'https://tools.example/{{ name }}.js', true],
  ['https://evil.example/a.js', 'https://tools.example/a.js', false],
  ['https://evil.example/a.js', 'https://{{host}}/a.js', false],
  ['https://tools.example.evil.example/a.js', 'https://tools.example{{rest}}/a.js', false],
  ['http://tools.example/a.js', 'http://tools.example/a.js', false],
  ['/a.js', '/a.js', false],
])('a script at %s, configured as %s, may run: %s', (address, template, may) =>
  expect(isFromOwner(address, template)).toBe(may),
);

test('a script that a redirection brings from elsewhere is none of the owner’s', async () => {
  const address = 'https://tools.example/a.js';
  const page = { title: '', params: {}, scriptUrl: { address, template: address } };
  const answers = (url: string, script = 'script') => async () => ({ url, ok: true, text: async () => script }) as Response;
  const fetch = jest.spyOn(globalThis, 'fetch').mockImplementationOnce(answers('https://tools.example/b.js'));
  await expect(loadPageScript(page)).resolves.toBe('script');
  fetch.mockImplementationOnce(answers('https://evil.example/a.js'));
  await expect(loadPageScript(page)).rejects.toThrow();
  // Nor is a café's sign-in page.
  fetch.mockImplementationOnce(answers(address, '\n<!doctype html>'));
  await expect(loadPageScript(page)).rejects.toThrow();
  fetch.mockRestore();
});

test.each([
  ['https://m.example/', ['m.example'], true],
  ['https://M.example:8443/', [' https://m.example:1/path '], true],
  ['https://a.b.m.example/', ['*.m.example'], true],
  ['https://m.example/', ['*.m.example', '*.', '', null, 'http://m.example'], false],
  ['https://evilm.example/', ['*.m.example', 'm.example'], false],
  ['http://m.example/', ['m.example'], false],
  ['https://m.example/', [], false],
  ['https://m.example/', undefined, false],
])('%s with the list %j learns who the student is: %s', (url, list, may) =>
  expect(isAuthContextHostAllowed(url, list)).toBe(may),
);

/** What a site answers that sends its visitors on to `place`. */
const leadTo = (place?: string) =>
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (asked) => {
    if (!place) throw new TypeError('Network request failed');
    return { url: place === 'itself' ? asked : place } as Response;
  });

test.each([
  ['itself', 'https://m.example/?lang=fr-FR#/?appAuthContext=1&token=secret'],
  ['https://www.m.example/new?x=1', 'https://www.m.example/new?x=1&lang=fr-FR#/?appAuthContext=1&token=secret'],
  ['https://moved.example/', 'https://m.example/?lang=fr-FR'],
  ['http://m.example/', 'https://m.example/?lang=fr-FR'],
  [undefined, 'https://m.example/?lang=fr-FR'],
])('a market that leads to %s is opened as %s', async (place, address) => {
  await stored.token.set('secret');
  leadTo(place);
  expect(await appendWebViewAuthContext('https://m.example/', 'fr-FR', ['m.example', '*.m.example'])).toBe(address);
});

test('a page with the session goes on only to where the session may be known', () => {
  const page = { url: '', address: 'https://m.example/#/?appAuthContext=1&token=a%2Bb', whitelist: ['m.example'] };
  const next = ['https://m.example/b#/?token=a%2Bb', 'https://moved.example/', 'https://moved.example/#/?token=a%2Bb', 'https://moved.example/?t=a+b'];
  expect(next.map((address) => mayFollow(page, address))).toEqual([true, true, false, false]);
});

test('the session stands behind the "#" alone, and leads to a conversation', async () => {
  await stored.token.set('secret');
  leadTo('itself');
  const signed = await appendWebViewAuthContext('https://m.example/?token=old&lang=xx#/books?id=3', 'fr-FR', ['m.example']);
  expect(signed).toBe('https://m.example/?lang=fr-FR#/books?id=3&appAuthContext=1&token=secret');
  expect(routeMarketplaceConversation(signed, 'abc')).toBe(
    'https://m.example/?lang=fr-FR#/pages/chat/chat?id=abc&appAuthContext=1&token=secret',
  );
  await expect(appendWebViewAuthContext('https://evil.example/', 'fr-FR', ['m.example'])).rejects.toThrow('NOT_ALLOWED');
});
