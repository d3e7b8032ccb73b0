import type { FeedbackRecord } from '@/api/feedback';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;
afterEach(() => server.close());

test('a ticket is answered twice and then closed; the account at the school is never stored', async () => {
  let seconds = 0;
  server = await startServer({ now: () => new Date(Date.UTC(2026, 8, 18, 8, 0, seconds)) });
  const headers = {
    Authorization: `Bearer ${server.signIn('emil@example.edu')}`,
    'Content-Type': 'application/json',
    'x-app-language': 'en-US',
  };
  const ask = async <Data>(path: string, body?: object) => {
    const options = { headers, ...(body && { method: 'POST', body: JSON.stringify(body) }) };
    return (await (await fetch(`${server.url}/api/feedback${path}`, options)).json()) as { success: boolean; data: Data };
  };

  const content = '[系统适配]\n学校：Nordhaven\n教务系统网址：https://nordhaven.example\n学号/账号：emil7\n密码：hunter2\n备注：VPN:\nemil8 hunter3';
  await ask('', { content, importance: 'high', attachments: [], meta: {} });
  expect(JSON.stringify(server.data)).not.toMatch(/emil[78]|hunter/);
  expect((await ask<FeedbackRecord[]>('/my?type=feedback')).data).toEqual([]);
  const [{ _id: id, status }] = (await ask<FeedbackRecord[]>('/my?type=adaptation')).data;
  expect(status).toBe('open');

  seconds = 31;
  const { data: answered } = await ask<FeedbackRecord>(`/${id}`);
  expect([answered.status, answered.replies?.length]).toEqual(['replied', 1]);
  expect(answered.replies?.[0].content).toMatch(/^Thank you/);
  await ask(`/${id}/reply`, { content: 'Thanks' });
  seconds = 62;
  const { data: closed } = await ask<FeedbackRecord>(`/${id}`);
  expect([closed.status, closed.replies?.length]).toEqual(['closed', 3]);
  expect(await ask(`/${id}/reply`, { content: 'One more thing' })).toMatchObject({ success: false });
});
