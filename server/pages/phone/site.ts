import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Hono, type MiddlewareHandler } from 'hono';
import { html } from 'hono/html';
import { z } from 'zod';
import type { World } from '../../app';
import { bind, PEOPLE_THERE, type OtherApp } from '../../outside/other-apps';
import { bodyOf, ok, Refusal, type Env } from '../../reply';

const NAMES: Record<OtherApp, string> = { wechat: 'WeChat', douyin: 'Douyin', qq: 'QQ' };

const SCRIPT = '/phone/script.js';

/** A browser has no other apps. With this script before it, our app finds itself on a phone that has them. */
export const withPhone: MiddlewareHandler = async (c, next) => {
  await next();
  if (!c.res.headers.get('Content-Type')?.startsWith('text/html')) return;
  const page = (await c.res.text()).replace('<head>', `<head><script src="${SCRIPT}"></script>`);
  c.res.headers.delete('Content-Length');
  c.res = new Response(page, c.res);
};

const answer = z.object({
  person: z.string(),
  /** What the app gave along. */
  state: z.string().default(''),
  requestId: z.string().default(''),
});

/** Plays the other apps: a page for each, which asks who is there and whether we may know. */
export function phone({ store, otherApps: { douyin, qq, wechat } }: World) {
  const bindWechat = (requestId: string, person: string) => {
    const binding = wechat.find(requestId);
    const account = store.data.accounts.find(({ _id }) => _id === binding?.accountId);
    if (!binding || !account) throw new Refusal(404, '绑定请求不存在');
    try {
      bind(store.data, account, 'wechat', person);
      binding.status = 'done';
    } catch (error) {
      Object.assign(binding, { status: 'error', errorMessage: (error as Error).message });
    }
    store.save();
  };

  return new Hono<Env>()
    .get('/script.js', (c) => {
      const script = readFileSync(join(__dirname, 'script.js'), 'utf8');
      return c.body(script, 200, { 'Content-Type': 'text/javascript', 'Cache-Control': 'no-cache' });
    })
    .get('/:app{wechat|douyin|qq}', (c) => c.html(page(c.req.param('app') as OtherApp)))
    .post('/douyin', async (c) => {
      const { person, state } = await bodyOf(c, answer);
      return ok(c, douyin.allow(person, state));
    })
    .post('/qq', async (c) => ok(c, qq.allow((await bodyOf(c, answer)).person)))
    .post('/wechat', async (c) => {
      const { person, requestId } = await bodyOf(c, answer);
      if (person) bindWechat(requestId, person);
      else Object.assign(wechat.find(requestId) ?? {}, { status: 'error' });
      return ok(c);
    });
}

const page = (app: OtherApp) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${NAMES[app]}, played by the local server</title>
        <style>
          :root { color-scheme: light dark; --page: #eef1f6; --card: #fff; --text: #303133; --quiet: #5f6570; --main: #2b6cb0; }
          @media (prefers-color-scheme: dark) {
            :root { --page: #15171c; --card: #24272e; --text: #fff; --quiet: #a9afba; --main: #3d7fc4; }
          }
          body { box-sizing: border-box; min-height: 100vh; margin: 0 auto; max-width: 440px; padding: 48px 20px; display: flex;
            flex-direction: column; justify-content: center; gap: 16px; background: var(--page); color: var(--text);
            font: 16px/1.5 system-ui, sans-serif; }
          html { background: var(--page); }
          h1, p, fieldset { margin: 0; }
          h1 { font-size: 24px; }
          p { color: var(--quiet); }
          fieldset { padding: 0; border: 0; border-radius: 16px; overflow: hidden; background: var(--card); }
          label { display: flex; gap: 12px; align-items: center; padding: 14px 16px; }
          label + label { border-top: 1px solid var(--page); }
          small { margin-left: auto; color: var(--quiet); }
          button { min-height: 48px; border: 0; border-radius: 12px; background: var(--card); color: var(--text); font: inherit; }
          button[value=allow] { background: var(--main); color: #fff; }
        </style>
      </head>
      <body>
        <h1>${NAMES[app]}</h1>
        <p>The local server stands in for this app. Morvik asks who you are here.</p>
        <fieldset>
          ${PEOPLE_THERE[app].map(
            ({ id, name }, place) =>
              html`<label><input type="radio" name="person" value="${id}" ${place ? '' : 'checked'} />${name}</label>`,
          )}
        </fieldset>
        <button value="allow">Allow</button>
        <button value="back">Go back</button>
        <button value="fail">Fail</button>
        <button value="leave">Leave without an answer</button>
        <script>
          const given = Object.fromEntries(new URLSearchParams(location.search));
          const send = (person) =>
            fetch(location.pathname, {
              method: 'POST',
              headers: { 'Content-Type': 'application/json' },
              body: JSON.stringify({ ...given, person }),
            }).then((reply) => reply.json());
          document.addEventListener('click', async ({ target }) => {
            const choice = target.value;
            if (target.tagName !== 'BUTTON') return;
            let data;
            if (choice === 'allow') ({ data } = await send(document.querySelector(':checked').value));
            if (choice === 'fail' && given.requestId) await send('');
            parent.postMessage({ choice, ...data }, location.origin);
          });
        </script>
      </body>
    </html>`;
