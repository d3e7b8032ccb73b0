import { Hono, type Context } from 'hono';
import { z } from 'zod';
import settings from '@/profiles/development.json';
import type { World } from '../app';
import { createCodes, emailSchema } from '../codes';
import { ownerOf, type OtherApp } from '../outside/other-apps';
import { bodyOf, ok, Refusal, type Env } from '../reply';
import { openSession } from '../sessions';
import { newAccount } from '../store';
import { douyinAnswer, qqAnswer } from './bindings';
import { profileOf } from './user';

export function login(world: World) {
  const { store, now, otherApps } = world;
  const { douyin, qq } = otherApps;
  const codes = createCodes(world);

  /** Who comes from another app for the first time begins with a new account. */
  function enterFrom(c: Context<Env>, app: OtherApp, person: string) {
    let account = ownerOf(store.data, app, person);
    if (!account) store.data.accounts.push((account = { ...newAccount(''), bound: { [app]: person } }));
    return ok(c, profileOf(store.data, account, now(), c.req.url), { token: openSession(store, account._id) });
  }

  return new Hono<Env>()
    // For whoever tries out the API: it signs nobody in.
    .post('/', async (c) => {
      const { username, password } = await bodyOf(c, z.object({ username: z.string(), password: z.string() }));
      if (username !== settings.demoUser || password !== settings.demoPassword) throw new Refusal(200, '用户名或密码错误');
      return ok(c, { username });
    })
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
      return ok(c, profileOf(store.data, account, now(), c.req.url), { token: openSession(store, account._id) });
    })
    .post('/douyin/request', (c) => ok(c, { state: douyin.askState() }))
    .post('/douyin', async (c) => enterFrom(c, 'douyin', douyin.personOf(await bodyOf(c, douyinAnswer))))
    .post('/qq', async (c) => enterFrom(c, 'qq', qq.personOf(await bodyOf(c, qqAnswer))));
}
