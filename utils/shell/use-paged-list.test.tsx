/** @jest-environment jsdom */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { tokenManager } from '@/utils/http/session';
import { usePagedList } from './use-paged-list';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/** A server with a list of letters, in pages of three. Its answers wait until they are let go. */
function createServer(letters: string) {
  const waiting: { page: number; answer: () => void; fail: () => void }[] = [];
  const server = {
    letters: [...letters],
    asked: [] as number[],
    load(page: number, pageSize: number) {
      server.asked.push(page);
      const data = server.letters.slice((page - 1) * pageSize, page * pageSize);
      const reply = { success: true, data, total: server.letters.length };
      return new Promise<typeof reply>((resolve, reject) => {
        waiting.push({ page, answer: () => resolve(reply), fail: () => reject(new Error('No connection')) });
      });
    },
    answer: () => act(async () => waiting.shift()?.answer()),
    fail: () => act(async () => waiting.shift()?.fail()),
  };
  return server;
}

let seen: ReturnType<typeof usePagedList<string>>;

async function open(server: ReturnType<typeof createServer>, needsAccount = false) {
  function Screen({ filter }: { filter: string }) {
    seen = usePagedList(server.load, { deps: [filter], idOf: (letter) => letter, pageSize: 3, needsAccount });
    return null;
  }
  const root = createRoot(document.createElement('div'));
  const show = (filter: string) => act(async () => root.render(<Screen filter={filter} />));
  await show('all');
  return show;
}

const more = () => act(async () => seen.loadMore());
const shown = () => seen.data?.join('');

test('pages follow each other to the end, whatever the server has added meanwhile', async () => {
  const server = createServer('cdefghi');
  await open(server);
  expect(seen).toMatchObject({ data: undefined, loading: true });
  await server.answer();
  server.letters.unshift('z');
  // The second call finds the first one on its way.
  await more();
  await more();
  await server.answer();
  await more();
  await server.answer();
  await more();
  await server.answer();
  expect([shown(), seen.hasMore, server.asked]).toEqual(['cdefghi', false, [1, 2, 3, 4]]);
});

test('a list goes on though so much is new that several pages hold nothing but what is known', async () => {
  const server = createServer('abcdefghijk');
  await open(server);
  await server.answer();
  for (let page = 2; page <= 3; page++) {
    await more();
    await server.answer();
  }
  server.letters.unshift(...'1234567');
  await more();
  for (let page = 4; page <= 6; page++) await server.answer();
  expect([shown(), server.asked]).toEqual(['abcdefghijk', [1, 2, 3, 4, 5, 6]]);
});

test('a server that answers with the same page for ever is asked no more', async () => {
  const server = createServer('abcabcabcabcabc');
  await open(server);
  await server.answer();
  await more();
  for (let page = 2; page < 6; page++) await server.answer();
  expect([shown(), seen.hasMore, server.asked]).toEqual(['abc', false, [1, 2, 3]]);
});

test('after a deletion the record that moved into its place isn’t lost', async () => {
  const server = createServer('abcdefgh');
  await open(server);
  await server.answer();
  await more();
  server.letters.shift();
  await act(async () => seen.change((letters) => letters.filter((letter) => letter !== 'a')));
  await server.answer();
  expect(shown()).toBe('bc');
  await server.answer();
  await more();
  await server.answer();
  await more();
  await server.answer();
  expect([shown(), seen.total, seen.hasMore]).toEqual(['bcdefgh', 7, false]);
});

test('a deletion after something new has come ends no list, though the next page brings nothing new', async () => {
  const server = createServer('abcdefgh');
  await open(server);
  await server.answer();
  await more();
  await server.answer();
  server.letters.splice(0, 1, 'z');
  await act(async () => seen.change((letters) => letters.filter((letter) => letter !== 'a')));
  await more();
  await server.answer();
  await server.answer();
  expect(shown()).toBe('bcdefgh');
});

test.each(['answer', 'fail'] as const)('who comes to the end while the list is loaded anew gets the next page: %s', async (outcome) => {
  const server = createServer('abcdef');
  await open(server);
  await server.answer();
  await act(async () => seen.reload());
  await more();
  await server[outcome]();
  await server.answer();
  expect([shown(), server.asked]).toEqual(['abcdef', [1, 1, 2]]);
});

test('a failure is no empty list, and takes nothing away', async () => {
  const server = createServer('abcd');
  const show = await open(server);
  await server.fail();
  expect(seen).toMatchObject({ data: undefined, loading: false, error: { message: 'No connection' } });
  await act(async () => seen.reload());
  await server.answer();
  await more();
  await server.fail();
  expect([shown(), seen.moreFailed, seen.hasMore]).toEqual(['abc', true, true]);
  await act(async () => seen.reload());
  expect([shown(), seen.loading]).toEqual(['abc', true]);
  await server.fail();
  expect(shown()).toBe('abc');

  await act(async () => seen.reload());
  await show('other');
  await server.answer();
  expect(seen.data).toBeUndefined();
});

test('a guest’s list asks nothing until somebody has signed in', async () => {
  const server = createServer('ab');
  await open(server, true);
  expect([seen.guest, seen.loading, server.asked]).toEqual([true, false, []]);
  await act(() => tokenManager.setToken('lin'));
  await server.answer();
  expect([seen.guest, shown()]).toEqual([false, 'ab']);
  await act(() => tokenManager.removeToken());
  expect([seen.guest, shown(), server.asked]).toEqual([true, undefined, [1]]);
});
