import { Hono } from 'hono';
import { z } from 'zod';
import { profileOf } from './api/user';
import type { World } from './app';
import { faultSchema } from './faults';
import { bodyOf, ok, Refusal, type Env } from './reply';
import { openSession } from './sessions';

/** What tests ask over HTTP when the server isn't their own. It is there only in a server started for them. */
export const control = ({ store, mailbox, faults, now }: World) =>
  new Hono<Env>()
    .post('/faults', async (c) => {
      faults.add(await bodyOf(c, faultSchema));
      return ok(c);
    })
    .delete('/faults', (c) => {
      faults.clear();
      return ok(c);
    })
    .get('/codes/:email', (c) => ok(c, { code: mailbox.codeFor(c.req.param('email')) }))
    /** A session without a code, in the form of a sign-in reply. */
    .post('/sessions', async (c) => {
      const { email } = await bodyOf(c, z.object({ email: z.string() }));
      const account = store.data.accounts.find((one) => one.email === email);
      if (!account) throw new Refusal(404, `Nobody has the address ${email}.`);
      const token = openSession(store, account._id);
      store.save();
      return ok(c, profileOf(store.data, account, now(), c.req.url), { token });
    });
