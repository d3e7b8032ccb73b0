import type { PartnerConfig, PartnerInfo, PartnerInvite, PartnerScheduleData } from '@/api/partner';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;
let now = new Date(2025, 9, 30, 12);

beforeAll(async () => {
  server = await startServer({ now: () => now });
});
afterAll(() => server.close());

function as(email: string) {
  const headers = { Authorization: `Bearer ${server.signIn(email)}`, 'Content-Type': 'application/json' };
  return async <Reply>(method: string, path: string, body?: unknown) => {
    const reply = await fetch(`${server.url}/api/partner${path}`, { method, headers, body: JSON.stringify(body) });
    return (await reply.json()) as { success: boolean; data?: Reply; message?: string };
  };
}

test('a code links two students once, within half an hour, and the link ends for both', async () => {
  const emil = as('emil@example.edu');
  const claire = as('claire@example.edu');
  const invite = async (student = emil) => (await student<PartnerInvite>('POST', '/invite')).data!.code;
  const bind = (code: string, student = claire) => student<PartnerInfo>('POST', '/bind', { code });

  const replaced = await invite();
  const own = await invite();
  expect(await bind(replaced)).toMatchObject({ success: false, message: '邀请码无效或已过期' });
  expect(await bind(own, emil)).toMatchObject({ success: false, message: '不能绑定自己' });
  now = new Date(now.getTime() + 31 * 60_000);
  expect(await bind(own)).toMatchObject({ success: false });

  const code = await invite();
  expect(await bind(code.toLowerCase())).toMatchObject({ success: true, data: { nickname: 'Emil' } });
  expect(await emil('GET', '/info')).toMatchObject({ data: { nickname: 'Claire' } });
  expect(await bind(code, as('noor@example.edu'))).toMatchObject({ success: false });
  expect((await emil<PartnerScheduleData>('GET', '/schedule')).data?.table?.tableName).toBe('Licence 2');

  await emil('PUT', '/config', { scheduleName: 'Nous', later: 1 });
  expect((await claire<PartnerConfig>('GET', '/config')).data).toEqual({ scheduleName: 'Nous', later: 1 });

  await claire('DELETE', '/unbind');
  expect(await emil('GET', '/info')).toEqual({ success: true });
  await bind(await invite());
  expect((await emil<PartnerConfig>('GET', '/config')).data).toEqual({});

  // Whose partner has closed the account is free for another one.
  server.data.accounts.find(({ nickname }) => nickname === 'Claire')!.closed = true;
  expect(await bind(await invite(), as('noor@example.edu'))).toMatchObject({ success: true });
});
