import { createHash, randomBytes } from 'node:crypto';
import type { MiddlewareHandler } from 'hono';
import { Refusal, type Env } from './reply';
import type { Store } from './store';

const digest = (token: string) => createHash('sha256').update(token).digest('hex');

/** Signs the account in and gives the token that its requests must carry. */
export function openSession({ data }: Store, accountId: string): string {
  const token = randomBytes(32).toString('base64url');
  data.sessions[digest(token)] = { accountId };
  return token;
}

/** Only a request whose session has ended is answered 401: the app signs the student out then. */
export const needsSession =
  ({ data }: Store): MiddlewareHandler<Env> =>
  async (c, next) => {
    const [, token = ''] = c.req.header('Authorization')?.match(/^Bearer (.+)$/) ?? [];
    const session = data.sessions[digest(token)];
    const account = data.accounts.find(({ _id }) => _id === session?.accountId);
    if (!account) throw new Refusal(401, '登录已过期，请重新登录');
    c.set('account', account);
    await next();
  };
