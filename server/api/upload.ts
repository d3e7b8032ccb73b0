import { createHmac, randomBytes } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod';
import type { UploadPutSign, UploadType } from '@/api/upload';
import type { World } from '../app';
import { ok, queryOf, Refusal, type Env } from '../reply';
import { newId, type Store } from '../store';

/** Uploads go straight into the storage, with a permission for one file that this process signed. */
const secret = randomBytes(32);
const permission = (key: string, until: string, sessionToken: string) =>
  createHmac('sha256', secret).update([key, until, sessionToken].join('\n')).digest('hex');

const KEY = /^storage\/[a-z]+\/[0-9a-f]{24}\/[0-9a-f]{24}\.[a-z0-9]{1,5}$/;

const request = z.object({
  type: z.enum(['background', 'avatar', 'attachment', 'community', 'document'] satisfies UploadType[]).default('background'),
  ext: z.string().toLowerCase().regex(/^[a-z0-9]{1,5}$/),
});

export const upload = ({ now }: World) =>
  new Hono<Env>().get('/put-sign', (c) => {
    const { type, ext } = queryOf(c, request);
    const host = c.req.header('host') ?? '';
    const key = `storage/${type}/${c.get('account')._id}/${newId()}.${ext}`;
    const until = String(now().getTime() + 10 * 60_000);
    const sessionToken = randomBytes(16).toString('hex');
    const sign: UploadPutSign = {
      authorization: `until=${until}&signature=${permission(key, until, sessionToken)}`,
      cosHost: host,
      cosKey: key,
      fileUrl: `http://${host}/${key}`,
      sessionToken,
    };
    return ok(c, sign);
  });

/** Where an uploaded file lies, by the address that its student sends along; nothing for a file that isn't here. */
export function storedPath({ files }: Store, address: string, asked: string): string | undefined {
  const { host, pathname } = new URL(address);
  const key = pathname.slice(1);
  return host === new URL(asked).host && KEY.test(key) && files.read(key) ? pathname : undefined;
}

/** Shown as what they are; every other file is only ever downloaded, since this origin is the app's too. */
const SHOWN: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  pdf: 'application/pdf',
};

export const storage = ({ store, now }: World) =>
  new Hono<Env>()
    .put('/*', async (c) => {
      const key = c.req.path.slice(1);
      const given = new URLSearchParams(c.req.header('Authorization'));
      const until = given.get('until') ?? '';
      const expected = permission(key, until, c.req.header('x-cos-security-token') ?? '');
      if (given.get('signature') !== expected || Number(until) < now().getTime()) return c.text('AccessDenied', 403);
      store.files.write(key, new Uint8Array(await c.req.arrayBuffer()));
      return c.body(null, 200);
    })
    .get('/*', (c) => {
      const key = c.req.path.slice(1);
      const bytes = KEY.test(key) ? store.files.read(key) : null;
      if (!bytes) throw new Refusal(404, '文件不存在');
      const type = SHOWN[key.split('.').pop() ?? ''];
      return c.body(new Uint8Array(bytes), 200, {
        'Content-Type': type ?? 'application/octet-stream',
        'Content-Disposition': type ? 'inline' : 'attachment',
        'X-Content-Type-Options': 'nosniff',
        'Cache-Control': 'public, max-age=31536000, immutable',
      });
    });
