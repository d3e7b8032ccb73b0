import { Hono } from 'hono';
import { refused, Refusal, type Env } from './reply';
import { guestsToo, needsSession, readerOf } from './sessions';
import { startServer } from './start';

test('guests get only the reads marked for them, and an ended session none', async () => {
  const server = await startServer();
  const token = server.signIn('lin@example.edu');
  await server.close();

  const notes = new Hono<Env>()
    .get('/my', (c) => c.text(c.get('account').nickname))
    .get('/:id', guestsToo, (c) => c.text(readerOf(c)?.nickname ?? 'a guest'))
    .post('/:id', (c) => c.text('written'));
  const app = new Hono<Env>()
    .use('/api/*', needsSession(server.data))
    .route('/api/notes', notes)
    .onError((error, c) => refused(c, error as Refusal));

  const ask = async (path: string, given?: string, method = 'GET') => {
    const reply = await app.request(`/api/notes${path}`, { method, headers: given ? { Authorization: `Bearer ${given}` } : {} });
    return reply.ok ? reply.text() : reply.status;
  };
  expect(await Promise.all([ask('/1'), ask('/1', token), ask('/1', 'ended')])).toEqual(['a guest', '林晓', 401]);
  expect(await Promise.all([ask('/my'), ask('/my', token), ask('/1', undefined, 'POST')])).toEqual([401, '林晓', 401]);
});
