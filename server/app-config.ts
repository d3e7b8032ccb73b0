import { Hono } from 'hono';
import { ok, type Env } from './reply';

/** Nothing to bypass here, and an empty list of links leaves the app its built-in ones. */
export const appConfig = () =>
  new Hono<Env>()
    .get('/public', (c) => ok(c, { audit_mode: false, webview_proxy_bypass_rules: [] }))
    .get('/about', (c) =>
      ok(c, {
        description_i18n: {
          'zh-CN': 'Morvik 把课程、教室和时间放在一张清楚的课表里，打开就知道下一节课在哪里。',
          'en-US': 'Morvik keeps your classes, rooms and times on one clear page, so that you always know where to be next.',
        },
        social_links: [],
      }),
    );
