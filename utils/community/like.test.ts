import { createLike, type Like } from './like';

/** A server that likes and unlikes a post of five likes, and whose answers wait for `answer`. */
function setUp() {
  const toggle = createLike();
  const server = { liked: false, count: 5 };
  let shown: Like = { ...server };
  const waiting: ((fails?: boolean) => void)[] = [];
  const send = () =>
    new Promise<Like>((resolve, reject) => {
      waiting.push((fails) => {
        if (fails) return reject(new Error('refused'));
        server.liked = !server.liked;
        server.count += server.liked ? 1 : -1;
        resolve({ ...server });
      });
    });
  const tap = () => toggle({ shown, send, show: (like) => (shown = like) });
  const answer = async (fails?: boolean) => {
    waiting.shift()!(fails);
    await new Promise(setImmediate);
  };
  return { tap, answer, server, waiting, shown: () => shown };
}

test('three quick taps end liked, with one request', async () => {
  const { tap, answer, waiting, server, shown } = setUp();
  void tap();
  void tap();
  expect(shown()).toEqual({ liked: false, count: 5 });
  void tap();
  expect(shown()).toEqual({ liked: true, count: 6 });
  await answer();
  expect(waiting).toHaveLength(0);
  expect(shown()).toEqual(server);
});

test('a change of mind is sent after the first answer', async () => {
  const { tap, answer, waiting, server, shown } = setUp();
  void tap();
  void tap();
  await answer();
  expect(waiting).toHaveLength(1);
  await answer();
  expect(server.liked).toBe(false);
  expect(shown()).toEqual(server);
});

test('a like that the phone didn’t know of stays, though the server takes it back at first', async () => {
  const { tap, answer, server, shown } = setUp();
  Object.assign(server, { liked: true, count: 6 });
  void tap();
  await answer();
  await answer();
  expect(shown()).toEqual({ liked: true, count: 6 });
  expect(server).toEqual(shown());
});

test('a refusal shows what the server last said', async () => {
  const { tap, answer, shown } = setUp();
  const refused = expect(tap()).rejects.toThrow('refused');
  await answer(true);
  await refused;
  expect(shown()).toEqual({ liked: false, count: 5 });
});
