import { Hono } from 'hono';
import { html } from 'hono/html';
import type { World } from '../app';
import { ok, Refusal, type Env } from '../reply';
import { accountOf } from '../sessions';
import { keptDocuments, STATUS } from './documents';

/** A web page that hands a document over asks whether its session still holds. A bad one is an answer, not an error. */
export const documentShares = ({ store }: World) =>
  new Hono<Env>()
    .get('/session', (c) => ok(c, { isLoggedIn: Boolean(accountOf(c, store.data)) }))
    .get('/:id/link', (c) => {
      const id = c.req.param('id');
      const isThere = keptDocuments(store.data).documents.some(({ _id, status }) => _id === id && status === STATUS.published);
      if (!isThere) throw new Refusal(404, '资料不存在或已下架');
      return ok(c, { link: new URL(`/document-share/${id}`, c.req.url).href });
    });

/** Where a shared link leads: to the document in the app. It names no student and carries no session. */
export const documentSharePage = ({ store }: World) =>
  new Hono<Env>().get('/:id', (c) => {
    const document = keptDocuments(store.data).documents.find(({ _id }) => _id === c.req.param('id'));
    if (!document || document.status !== STATUS.published) return c.notFound();
    const inApp = `document-detail?id=${encodeURIComponent(document._id)}`;
    // For a document of one school the page says no more than that there is one.
    const title = document.schoolId ? document.schoolName : document.title;
    return c.html(html`<!doctype html>
      <html lang="zh-CN">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <meta name="referrer" content="no-referrer" />
          <title>${title} · Morvik</title>
          <style>
            :root { color-scheme: light dark; }
            body { margin: 0 auto; max-width: 360px; padding: 25vh 24px; font: 17px/1.5 system-ui, sans-serif; text-align: center; }
            h1 { font-size: 22px; line-height: 1.4; overflow-wrap: anywhere; }
            a { display: block; margin-top: 16px; padding: 13px; border-radius: 12px; font-weight: 600; text-decoration: none;
              color: #fff; background: #106aee; }
            a + a { color: inherit; background: #8882; }
          </style>
        </head>
        <body>
          <h1>${title}</h1>
          <a href="/${inApp}">打开资料</a>
          <a href="vuq://${inApp}">在手机的 Morvik 中打开</a>
        </body>
      </html>`);
  });
