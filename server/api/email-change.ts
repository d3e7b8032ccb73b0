import { Hono } from 'hono';
import { z } from 'zod';
import type { World } from '../app';
import { createCodes, emailSchema, MINUTE } from '../codes';
import { bodyOf, ok, Refusal, type Env } from '../reply';
import type { Account } from '../store';

/** An account's address: who has one proves it before another takes its place. */
export function emailChange(world: World) {
  const { store, now } = world;
  const codes = createCodes(world);
  /** Until when a session may take another address, by its token. */
  const proved = new Map<string, number>();

  return new Hono<Env>()
    .post('/send-current-code', (c) => {
      const { _id, email } = c.get('account');
      if (!email) throw new Refusal(400, '请重新验证当前邮箱');
      codes.send(email, { key: `${_id} present` });
      return ok(c);
    })
    .post('/verify-current', async (c) => {
      const { code } = await bodyOf(c, z.object({ code: z.string() }));
      codes.redeem(`${c.get('account')._id} present`, code);
      proved.set(c.req.header('Authorization')!, now().getTime() + 10 * MINUTE);
      return ok(c);
    })
    .post('/send-code', async (c) => {
      const { email } = await bodyOf(c, z.object({ email: emailSchema }));
      refuseTaken(email, c.get('account'));
      codes.send(email, { key: `${c.get('account')._id} ${email}` });
      return ok(c);
    })
    .put('/', async (c) => {
      const account = c.get('account');
      const session = c.req.header('Authorization')!;
      const { email, code } = await bodyOf(c, z.object({ email: emailSchema, code: z.string() }));
      if (account.email && !((proved.get(session) ?? 0) > now().getTime())) throw new Refusal(200, '请重新验证当前邮箱');
      refuseTaken(email, account);
      codes.redeem(`${account._id} ${email}`, code);
      proved.delete(session);
      account.email = email;
      return ok(c);
    });

  function refuseTaken(email: string, account: Account) {
    if (store.data.accounts.some((one) => one !== account && one.email === email)) throw new Refusal(200, '该邮箱已被其他账号使用');
  }
}
