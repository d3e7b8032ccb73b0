import { startServer, type LocalServer } from '../start';

let server: LocalServer;
afterEach(() => server.close());

test('what another app answers signs in once, and only with what it was asked for', async () => {
  let minutes = 0;
  server = await startServer({ now: () => new Date(Date.UTC(2026, 8, 18, 8, minutes)) });
  const post = async (path: string, body: object = {}) => {
    const headers = { 'Content-Type': 'application/json' };
    const reply = await fetch(server.url + path, { method: 'POST', headers, body: JSON.stringify(body) });
    return (await reply.json()) as { success: boolean; data: { nickname: string; state: string; accessToken: string } };
  };
  const askDouyin = async () => (await post('/api/login/douyin/request')).data.state;
  const allow = async (state: string) => (await post('/phone/douyin', { person: 'douyin-hana', state })).data;
  const isIn = async (app: string, answer: object) => (await post(`/api/login/${app}`, answer)).success;

  const answer = await allow(await askDouyin());
  expect([await isIn('douyin', answer), await isIn('douyin', answer)]).toEqual([true, false]);
  expect(await isIn('douyin', { ...(await allow('made up')) })).toBe(false);
  expect(await isIn('douyin', { ...(await allow(await askDouyin())), state: await askDouyin() })).toBe(false);
  const late = await allow(await askDouyin());
  minutes = 10;
  expect(await isIn('douyin', late)).toBe(false);

  const { accessToken } = (await post('/phone/qq', { person: 'qq-kite' })).data;
  expect(await isIn('qq', { openId: 'qq-lin', accessToken })).toBe(false);
});
