import { Hono } from 'hono';
import { z } from 'zod';
import type { World } from './app';
import { createCodes, emailSchema } from './codes';
import { bodyOf, ok, type Env } from './reply';
import { openSession } from './sessions';
import { newId, type Account } from './store';
import { profileOf } from './user';

export function login(world: World) {
  const { store, now } = world;
  const codes = createCodes(world);

  return new Hono<Env>()
    .post('/email/code', async (c) => {
      const { email } = await bodyOf(c, z.object({ email: emailSchema, type: z.literal('login') }));
      codes.send(email, { once: true });
      return ok(c);
    })
    .post('/email', async (c) => {
      const { email, code } = await bodyOf(c, z.object({ email: emailSchema, code: z.string() }));
      codes.redeem(email, code);

      let account = store.data.accounts.find((one) => one.email === email);
      if (!account) store.data.accounts.push((account = newAccount(email)));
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
