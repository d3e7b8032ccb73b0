import { Hono } from 'hono';
import { z } from 'zod';
import type { World } from '../app';
import { bind } from '../outside/other-apps';
import { bodyOf, ok, queryOf, Refusal, type Env } from '../reply';

export const douyinAnswer = z.object({ code: z.string(), state: z.string() });
export const qqAnswer = z.object({ openId: z.string(), accessToken: z.string() });

/** The other accounts that open a student's own. */
export const bindings = ({ store: { data }, otherApps: { wechat, douyin, qq } }: World) =>
  new Hono<Env>()
    .post('/bind/wechat/request', (c) =>
      ok(c, {
        requestId: wechat.ask(c.get('account')._id),
        appid: 'wx0000000000000000',
        path: 'pages/bind/index',
        appEnv: 'development',
      }),
    )
    .get('/bind/wechat/result', (c) => {
      const { requestId } = queryOf(c, z.object({ requestId: z.string() }));
      const binding = wechat.find(requestId);
      if (binding && binding.accountId !== c.get('account')._id) throw new Refusal(404, '绑定请求不存在');
      const { status, errorMessage } = binding ?? { status: 'expired' };
      return ok(c, undefined, { status, errorMessage, bindSuccess: status === 'done' });
    })
    .post('/bind/douyin', async (c) => {
      bind(data, c.get('account'), 'douyin', douyin.personOf(await bodyOf(c, douyinAnswer)));
      return ok(c);
    })
    .post('/bind/qq', async (c) => {
      bind(data, c.get('account'), 'qq', qq.personOf(await bodyOf(c, qqAnswer)));
      return ok(c);
    })
    .post('/unbind/:app{wechat|douyin|qq}', (c) => {
      const account = c.get('account');
      const { [c.req.param('app') as 'qq']: _, ...rest } = account.bound ?? {};
      // Without a word of the server's the app finds its own.
      if (!account.email && !Object.keys(rest).length) return c.json({ success: false });
      account.bound = rest;
      return ok(c);
    });
