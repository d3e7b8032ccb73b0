import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type { World } from './app';
import { douyinAnswer, qqAnswer } from './bindings';
import { createCodes, emailSchema } from './codes';
import { ownerOf, type OtherApp } from './other-apps';
import { bodyOf, ok, type Env } from './reply';
import { openSession } from './sessions';
import { newAccount } from './store';
import { profileOf } from './user';

export function login(world: World) {
  const { store, now, otherApps } = world;
  const { douyin, qq } = otherApps;
  const codes = createCodes(world);

  /** Who comes from another app for the first time begins with a new account. */
  function enterFrom(c: Context<Env>, app: OtherApp, person: string) {
    let account = ownerOf(store.data, app, person);
    if (!account) store.data.accounts.push((account = { ...newAccount(''), bound: { [app]: person } }));
    return ok(c, profileOf(account, now(), c.req.url), { token: openSession(store, account._id) });
  }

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
    })
    .post('/douyin/request', (c) => ok(c, { state: douyin.askState() }))
    .post('/douyin', async (c) => enterFrom(c, 'douyin', douyin.personOf(await bodyOf(c, douyinAnswer))))
    .post('/qq', async (c) => enterFrom(c, 'qq', qq.personOf(await bodyOf(c, qqAnswer))));
}
