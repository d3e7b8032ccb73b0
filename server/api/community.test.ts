import type { CommunityComment, CommunityPost } from '@/api/community';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;
let minutes = 0;

beforeEach(async () => {
  minutes = 0;
  server = await startServer({ now: () => new Date(Date.UTC(2026, 9, 20, 8, minutes)) });
});
afterEach(() => server.close());

async function ask<Data = undefined>(who: string | null, path: string, body?: object) {
  const token = who && server.signIn(`${who}@example.edu`);
  const reply = await fetch(server.url + path, {
    method: body ? 'POST' : 'GET',
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: body && JSON.stringify(body),
  });
  return { status: reply.status, ...((await reply.json()) as { success: boolean; message?: string; data: Data }) };
}

const plaza = async () => (await ask<CommunityPost[]>(null, '/api/community/posts?current=1&pageSize=60')).data;
const draft = (fields: object) => ({ content: '', mode: 'post', images: [], topics: ['Campus'], ...fields });

test('a new post stands first, named by what its student chose; sent again at once it is still one', async () => {
  const post = draft({ content: ' 找到一把伞 ', topics: ['Campus', '失物', '雨天'] });
  expect(await ask('noor', '/api/community/posts', post)).toMatchObject({ success: true });
  const [first, ...rest] = await plaza();
  expect(first).toMatchObject({ body: '找到一把伞', topic: '#失物', author: '', handle: '@noor', images: [] });
  expect(rest).toHaveLength(59);

  expect(await ask('noor', '/api/community/posts', post)).toMatchObject({ success: true });
  // The same words once more, which the app sends with another stamp.
  expect(await ask('noor', '/api/community/posts?_t=2', post)).toMatchObject({ success: true });
  minutes = 3;
  expect(await ask('noor', '/api/community/posts', post)).toMatchObject({ success: true });
  const { data: own } = await ask<CommunityPost[]>('noor', '/api/user/posts?page=1&pageSize=30');
  expect(own).toHaveLength(3);
  expect(await ask('noor', '/api/user/profile')).toMatchObject({ data: { post_count: 3, id: own[0].author_id } });
});

test('only pictures that were uploaded here are taken', async () => {
  const token = server.signIn('lin@example.edu');
  const signed = await fetch(`${server.url}/api/upload/put-sign?type=community&ext=png`, {
    headers: { Authorization: `Bearer ${token}` },
  });
  const { data } = (await signed.json()) as { data: { fileUrl: string; authorization: string; sessionToken: string } };
  const send = (url: string) => ask('lin', '/api/community/posts', draft({ images: [{ url, order: 0 }] }));

  expect(await send(data.fileUrl)).toMatchObject({ status: 200, success: false });
  await fetch(data.fileUrl, {
    method: 'PUT',
    headers: { Authorization: data.authorization, 'x-cos-security-token': data.sessionToken },
    body: 'a picture',
  });
  expect(await send(data.fileUrl.replace('127.0.0.1', 'elsewhere.example'))).toMatchObject({ success: false });
  expect(await send(data.fileUrl)).toMatchObject({ success: true });
  expect((await plaza())[0].images).toEqual([{ url: data.fileUrl, order: 0 }]);
});

test('a guest reads; liking turns on and off; a view counts once for each reader', async () => {
  const [{ id, stats = {} }] = await plaza();
  const post = `/api/community/posts/${id}`;
  const read = async (who: string | null) => (await ask<CommunityPost>(who, post)).data;

  expect(await read(null)).toMatchObject({ liked: false, stats });
  expect(await ask(null, `${post}/like`, {})).toMatchObject({ status: 401 });
  expect(await ask('emil', `${post}/like`, {})).toMatchObject({ data: { liked: true, like_count: stats.likes! + 1 } });
  await read('emil');
  expect(await read('emil')).toMatchObject({ liked: true, stats: { views: stats.views! + 1 } });
  expect(await ask('emil', `${post}/like`, {})).toMatchObject({ data: { liked: false, like_count: stats.likes } });

  const answer = await ask<{ comment_count: number }>('emil', `${post}/comments`, { content: 'In!' });
  expect(answer.data.comment_count).toBe(stats.comments! + 1);
  const { data: replies } = await ask<CommunityComment[]>(null, `${post}/comments`);
  expect(replies[0]).toMatchObject({ body: 'In!', author: 'Emil' });
  expect(await ask(null, '/api/community/posts/none')).toMatchObject({ status: 404 });
});
