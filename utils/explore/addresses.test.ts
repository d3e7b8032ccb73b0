import { stored } from '@/utils/storage/stored';
import { appendWebViewAuthContext, isAuthContextHostAllowed, routeMarketplaceConversation } from './auth-context';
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
  const answers = (url: string) => async () => ({ url, ok: true, text: async () => 'script' }) as Response;
  const fetch = jest.spyOn(globalThis, 'fetch').mockImplementationOnce(answers('https://tools.example/b.js'));
  await expect(loadPageScript(page)).resolves.toBe('script');
  fetch.mockImplementationOnce(answers('https://evil.example/a.js'));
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

test('the session stands behind the "#" alone, and leads to a conversation', async () => {
  await stored.token.set('secret');
  const signed = await appendWebViewAuthContext('https://m.example/?token=old&lang=xx#/books?id=3', 'fr-FR', ['m.example']);
  expect(signed).toBe('https://m.example/?lang=fr-FR#/books?id=3&appAuthContext=1&token=secret');
  expect(routeMarketplaceConversation(signed, 'abc')).toBe(
    'https://m.example/?lang=fr-FR#/pages/chat/chat?id=abc&appAuthContext=1&token=secret',
  );
  await expect(appendWebViewAuthContext('https://evil.example/', 'fr-FR', ['m.example'])).rejects.toThrow('NOT_ALLOWED');
});
