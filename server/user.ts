import { Hono } from 'hono';
import { ok, type Env } from './reply';
import type { Account } from './store';

export const profileOf = (account: Account) => ({
  ...account,
  need_complete_profile: !account.profile_completed,
  bindings: { wechat: false, apple: false, douyin: false, qq: false, email: true },
  document_count: 0,
  post_count: 0,
  followers_count: 0,
  following_count: 0,
  collection_count: 0,
  contribution_points: 0,
  isLoggedIn: true,
});

export const user = () =>
  new Hono<Env>()
    .get('/profile', (c) => ok(c, profileOf(c.get('account'))))
    .get('/notifications/unread-count', (c) => ok(c, { count: 0 }));
