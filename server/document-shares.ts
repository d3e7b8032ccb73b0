import { Hono } from 'hono';
import type { World } from './app';
import { ok, type Env } from './reply';
import { accountOf } from './sessions';

/** A web page that hands a document over asks whether its session still holds. A bad one is an answer, not an error. */
export const documentShares = ({ store }: World) =>
  new Hono<Env>().get('/session', (c) => ok(c, { isLoggedIn: Boolean(accountOf(c, store.data)) }));
