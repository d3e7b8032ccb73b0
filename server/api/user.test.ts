import { startServer, type LocalServer } from '../start';
import { schoolByName } from './schools';

let server: LocalServer;
afterEach(() => server.close());

test('after a free first choice, a student may move to another school three times a calendar year', async () => {
  let today = new Date(2026, 11, 31, 12);
  server = await startServer({ now: () => today });
  const headers = { Authorization: `Bearer ${server.signIn('noor@example.edu')}`, 'Content-Type': 'application/json' };
  const choose = async (school_name: string) => {
    const body = JSON.stringify({ school_name, school_id: schoolByName(school_name)!._id });
    const reply = await fetch(`${server.url}/api/user/profile`, { method: 'PUT', headers, body });
    const { success, data } = (await reply.json()) as { success: boolean; data?: Record<string, unknown> };
    return success && data?.school_info_changes_remaining;
  };

  const left = [];
  for (const name of ['燕台大学', '麓风大学', '麓风大学', '楚泽大学', '燕台大学', '秦原大学']) left.push(await choose(name));
  expect(left).toEqual([3, 2, 2, 1, 0, false]);

  today = new Date(2027, 0, 1, 12);
  expect(await choose('秦原大学')).toBe(2);
});

test('an address changes after the present one is proved, by a code of its own; a closed account frees it', async () => {
  let minutes = 0;
  server = await startServer({ now: () => new Date(Date.UTC(2026, 8, 18, 8, minutes)) });
  const lin = server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const headers = { Authorization: `Bearer ${server.signIn(lin.email)}`, 'Content-Type': 'application/json' };
  const ask = async (method: string, path: string, body: object = {}) => {
    const reply = await fetch(server.url + path, { method, headers, body: JSON.stringify(body) });
    return (await reply.json()) as { success: boolean; errorCode?: string; data?: { _id: string } };
  };
  const email = 'xiao@post.example';
  const codeFor = (address: string) => ({ code: server.mailbox.codeFor(address) });
  const take = () => ask('PUT', '/api/user/email', { email, ...codeFor(email) });

  expect(await ask('POST', '/api/user/email/send-code', { email: 'emil@example.edu' })).toMatchObject({ success: false });
  await ask('POST', '/api/user/email/send-code', { email });
  expect(await take()).toMatchObject({ success: false });
  await ask('POST', '/api/login/email/code', { email: lin.email, type: 'login' });
  expect(await ask('POST', '/api/user/email/verify-current', codeFor(lin.email))).toMatchObject({ success: false });

  await ask('POST', '/api/user/email/send-current-code');
  expect(await ask('POST', '/api/user/email/verify-current', codeFor(lin.email))).toMatchObject({ success: true });
  expect(await take()).toMatchObject({ success: true });
  expect(lin.email).toBe(email);

  await ask('POST', '/api/user/delete-account');
  minutes = 1;
  expect(await ask('POST', '/api/user/email/send-current-code')).toMatchObject({ errorCode: 'ACCOUNT_DELETED' });
  await ask('POST', '/api/login/email/code', { email, type: 'login' });
  const { data } = await ask('POST', '/api/login/email', { email, ...codeFor(email) });
  expect(data!._id).not.toBe(lin._id);
});
