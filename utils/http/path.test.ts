import { path } from './path';

test('an id stays inside its segment', () => {
  expect(path`/api/posts/${'a/../b?c#d 课'}/likes/${7}`).toBe('/api/posts/a%2F..%2Fb%3Fc%23d%20%E8%AF%BE/likes/7');
  for (const id of ['', '.', '..']) expect(() => path`/api/posts/${id}`).toThrow();
});
