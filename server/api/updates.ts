import { Hono } from 'hono';
import { ok, type Env } from '../reply';

/** The newest version is always the one that runs, and usage events go nowhere. */
export const updates = () =>
  new Hono<Env>()
    .post('/upgrade/checkUpdate', (c) => ok(c, { redirectToStore: false }))
    .get('/ota/manifest', (c) => ok(c))
    .post('/v0/*', (c) => ok(c));
