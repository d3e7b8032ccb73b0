import type { MiddlewareHandler } from 'hono';
import settings from '@/profiles/development.json';
import { decryptAES, encryptAES, isEncryptedPayload } from '@/utils/http/cipher';
import { generateSignature } from '@/utils/http/signature';
import { Refusal, type Env } from './reply';

const cipher = { secretKey: settings.cipherKey, iv: settings.cipherVector };

/** Opens enciphered calls, whose signature must hold, and answers them enciphered. */
export const envelope: MiddlewareHandler<Env> = async (c, next) => {
  if (c.req.header('x-encrypted-request') !== 'true') return next();

  const inQuery = c.req.query('_encrypted');
  const body: unknown = inQuery === undefined ? await c.req.json().catch(() => null) : undefined;
  const expected = generateSignature(
    {
      method: c.req.method,
      path: new URL(c.req.url).pathname,
      timestamp: c.req.header('x-timestamp') ?? '',
      nonce: c.req.header('x-nonce') ?? '',
      body,
    },
    settings.signKey,
  );
  if (c.req.header('x-signature') !== expected) throw new Refusal(400, '请求数据解密失败：签名不符');

  const text = inQuery ?? (isEncryptedPayload(body) ? body.data : '');
  try {
    c.set('deciphered', decryptAES(text, cipher));
  } catch {
    throw new Refusal(400, '请求数据解密失败：内容无法读取');
  }

  await next();

  const { status, headers } = c.res;
  if (!headers.get('Content-Type')?.startsWith('application/json')) return;
  const data = encryptAES(await c.res.text(), cipher);
  c.res = new Response(JSON.stringify({ encrypted: true, data }), { status, headers });
};
