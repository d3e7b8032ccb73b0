import { createOnce } from './lost-answer';
import { noReply } from './request-error';

interface Post {
  id: number;
  text: string;
}

/** A server that has a post of the same words already. Each try says whether the post arrives, and whether the answer does. */
function setUp(before: boolean) {
  const posts: Post[] = [{ id: 1, text: 'Who rides?' }];
  const once = createOnce();
  const known = before ? [...posts] : undefined;
  const send = (arrives: boolean, answers: boolean, isReachable = true) =>
    once({
      write: async () => {
        if (arrives) posts.push({ id: posts.length + 1, text: 'Who rides?' });
        if (!answers) throw noReply();
        return { success: true };
      },
      list: async () => {
        if (!isReachable) throw noReply();
        return posts;
      },
      before: known,
      idOf: ({ id }) => id,
      isIt: ({ text }) => text === 'Who rides?',
    });
  return { posts, send };
}

test('a lost answer counts once the post is found; one that never arrived has failed, whatever was there before', async () => {
  const { posts, send } = setUp(true);
  await expect(send(false, false)).rejects.toThrow();
  await expect(send(true, false)).resolves.toBeUndefined();
  await expect(send(true, true)).resolves.toEqual({ success: true });
  expect(posts).toHaveLength(3);
});

test('the next try first looks for what an earlier one has left, and sends nothing while it can’t', async () => {
  const { posts, send } = setUp(true);
  await expect(send(true, false, false)).rejects.toThrow();
  await expect(send(true, true, false)).rejects.toThrow();
  await expect(send(true, true)).resolves.toBeUndefined();
  expect(posts).toHaveLength(2);
});

test('a page that doesn’t know what was there before asks first, and sends nothing without a line', async () => {
  const { posts, send } = setUp(false);
  await expect(send(true, false, false)).rejects.toThrow();
  expect(posts).toHaveLength(1);
  await expect(send(false, false)).rejects.toThrow();
  await expect(send(true, false)).resolves.toBeUndefined();
  expect(posts).toHaveLength(2);
});
