import { randomInt } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod';
import type { World } from './app';
import { bodyOf, ok, Refusal, type Env } from './reply';
import { openSession } from './sessions';
import { newId, type Account } from './store';
import { profileOf } from './user';

const MINUTE = 60_000;
const TRIES = 5;

const email = z.email().max(100).toLowerCase();

interface SentCode {
  code: string;
  at: number;
  triesLeft: number;
}

export function login({ store, mailbox, now }: World) {
  const sentCodes = new Map<string, SentCode>();

  return new Hono<Env>()
    .post('/email/code', async (c) => {
      const { email: to } = await bodyOf(c, z.object({ email, type: z.literal('login') }));
      const at = now().getTime();
      const last = sentCodes.get(to);
      if (last && at - last.at < MINUTE) throw new Refusal(429, '请求过于频繁，请稍后再试');

      const code = String(randomInt(1_000_000)).padStart(6, '0');
      sentCodes.set(to, { code, at, triesLeft: TRIES });
      mailbox.deliver({ to, code, sent: now() });
      return ok(c);
    })
    .post('/email', async (c) => {
      const given = await bodyOf(c, z.object({ email, code: z.string() }));
      const sent = sentCodes.get(given.email);
      if (!sent || !sent.triesLeft || now().getTime() - sent.at >= 10 * MINUTE) {
        throw new Refusal(400, '验证码已失效，请重新获取');
      }
      if (sent.code !== given.code) {
        sent.triesLeft--;
        throw new Refusal(200, '验证码错误');
      }
      sentCodes.delete(given.email);

      let account = store.data.accounts.find((one) => one.email === given.email);
      if (!account) store.data.accounts.push((account = newAccount(given.email)));
      return ok(c, profileOf(account, now(), c.req.url), { token: openSession(store, account._id) });
    });
}

export const newAccount = (address: string): Account => ({
  _id: newId(),
  email: address,
  nickname: '',
  avatar: '',
  gender: 0,
  introduction: '',
  school_id: '',
  school_name: '',
  department: '',
  enrollment_year: null,
  school_changes: [],
  profile_completed: false,
});
