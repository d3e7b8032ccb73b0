import settings from '@/profiles/development.json';
import { decryptAES, encryptAES } from '@/utils/http/cipher';
import { generateSignatureHeaders } from '@/utils/http/signature';
import { startServer, type LocalServer } from '../start';

const cipher = { secretKey: settings.cipherKey, iv: settings.cipherVector };

let server: LocalServer;
let minutes = 0;
const address = 'lin@example.edu';

beforeEach(async () => {
  minutes = 0;
  server = await startServer({ now: () => new Date(Date.UTC(2025, 8, 18, 8, minutes)) });
});
afterEach(() => server.close());

async function post(path: string, body: unknown, headers: Record<string, string> = {}) {
  const reply = await fetch(server.url + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });
  return { status: reply.status, body: await reply.json() };
}

const askForCode = () => post('/api/login/email/code', { email: address, type: 'login' });
const signIn = (code?: string) => post('/api/login/email', { email: address, code });
const wrong = (code?: string) => (code === '000000' ? '111111' : '000000');

test('a code signs in once and gives a token that opens the profile', async () => {
  expect((await askForCode()).body.success).toBe(true);
  const code = server.mailbox.codeFor(address);

  const { body } = await signIn(code);
  const profile = await fetch(`${server.url}/api/user/profile`, { headers: { Authorization: `Bearer ${body.token}` } });
  expect((await profile.json()).data).toMatchObject({ email: address, _id: body.data._id });

  expect((await signIn(code)).body).toMatchObject({ success: false });
});

test('a code lasts ten minutes and five tries, and the next one comes after a minute', async () => {
  await askForCode();
  expect(await askForCode()).toMatchObject({ status: 429, body: { message: '请求过于频繁，请稍后再试' } });
  const first = server.mailbox.codeFor(address);
  minutes = 10;
  expect((await signIn(first)).body.success).toBe(false);

  await askForCode();
  const second = server.mailbox.codeFor(address);
  for (let tries = 0; tries < 5; tries++) {
    // Never 401: that would end a session.
    expect(await signIn(wrong(second))).toMatchObject({ status: 200, body: { success: false, message: '验证码错误' } });
  }
  expect((await signIn(second)).body.success).toBe(false);
});

test('an enciphered call counts only with its own signature and is answered enciphered', async () => {
  await askForCode();
  const seal = (code?: string) => ({ encrypted: true, data: encryptAES({ email: address, code }, cipher) });
  const code = server.mailbox.codeFor(address);
  const headers = {
    'x-encrypted-request': 'true',
    ...generateSignatureHeaders('POST', `${server.url}/api/login/email`, seal(code), settings.signKey),
  };

  const forged = await post('/api/login/email', seal(wrong(code)), headers);
  expect(forged).toMatchObject({ status: 400, body: { success: false } });

  const { body } = await post('/api/login/email', seal(code), headers);
  expect(body.encrypted).toBe(true);
  expect(decryptAES(body.data, cipher)).toMatchObject({ success: true, data: { email: address } });
});
