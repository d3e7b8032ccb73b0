import { createHash, randomBytes } from 'node:crypto';
import type { Context, MiddlewareHandler } from 'hono';
import { matchedRoutes } from 'hono/route';
import { Refusal, type Env } from './reply';
import type { Account, Data, Store } from './store';

const digest = (token: string) => createHash('sha256').update(token).digest('hex');

/** Signs the account in and gives the token that its requests must carry. */
export function openSession({ data }: Store, accountId: string): string {
  const token = randomBytes(32).toString('base64url');
  data.sessions[digest(token)] = { accountId };
  return token;
}

/**
 * Marks a read that answers guests too: `.get('/', guestsToo, (c) => …)`. Who reads it says `readerOf`, since nobody
 * may be signed in.
 */
export const guestsToo: MiddlewareHandler<Env> = (_, next) => next();

export const readerOf = (c: Context<Env>): Account | undefined => c.get('account');

const tokenOf = (c: Context) => c.req.header('Authorization')?.match(/^Bearer (.+)$/)?.[1] ?? '';

/** Whose session the request carries. */
export function accountOf(c: Context, { sessions, accounts }: Data): Account | undefined {
  const session = sessions[digest(tokenOf(c))];
  return accounts.find(({ _id }) => _id === session?.accountId);
}

/**
 * Only a request whose session has ended is answered 401: the app signs the student out then. That holds for reads that
 * answer guests, too.
 */
export const needsSession =
  (data: Data): MiddlewareHandler<Env> =>
  async (c, next) => {
    const account = accountOf(c, data);
    if (account?.closed) throw new Refusal(403, '账号已注销', 'ACCOUNT_DELETED');
    if (account) c.set('account', account);
    else if (tokenOf(c) || !answersGuests(c)) throw new Refusal(401, '登录已过期，请重新登录');
    await next();
  };

/** The first route for this very method is the one that answers. */
const answersGuests = (c: Context) => matchedRoutes(c).find(({ method }) => method !== 'ALL')?.handler === guestsToo;
