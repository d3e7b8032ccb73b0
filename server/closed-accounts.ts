import type { MiddlewareHandler } from 'hono';
import type { World } from './app';
import { MINUTE } from './codes';
import type { Env } from './reply';

/**
 * A request to close an account is looked at for a minute. Then its ways to sign in are free: who comes back by one of
 * them begins with a new account.
 */
export const closeReviewedAccounts =
  ({ store, now }: World): MiddlewareHandler<Env> =>
  (_, next) => {
    for (const account of store.data.accounts) {
      if (account.closed || !account.deletionAsked || now().getTime() - account.deletionAsked < MINUTE) continue;
      account.closed = true;
      account.email = '';
      account.bound = {};
    }
    return next();
  };
