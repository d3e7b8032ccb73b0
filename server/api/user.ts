import { Hono } from 'hono';
import { z } from 'zod';
import type { UserProfile } from '@/api/user';
import type { World } from '../app';
import { bodyOf, ok, pictureAddress, Refusal, type Env } from '../reply';
import type { Account, Data } from '../store';
import { countPosts } from './community';
import { pointsOf } from './documents';
import { emailChange } from './email-change';
import { schoolById } from './schools';

/** A student may move to another school so many times in a calendar year; the first choice is free. */
const SCHOOL_CHANGES = 3;

/** Stands for students of training institutions, who type a name instead. */
const NO_SCHOOL_ID = '000000000000000000000001';

const changesLeft = (years: number[], today: Date) =>
  SCHOOL_CHANGES - years.filter((year) => year === today.getFullYear()).length;

/** `asked` is the address that the request came to. */
export function profileOf(data: Data, account: Account, today: Date, asked?: string): UserProfile {
  const { school_changes, deletionAsked: _, bound, ...known } = account;
  return {
    ...known,
    id: known._id,
    avatar: pictureAddress(known.avatar, asked),
    need_complete_profile: !known.profile_completed,
    school_info_changes_remaining: changesLeft(school_changes, today),
    bindings: {
      wechat: Boolean(bound?.wechat),
      apple: false,
      douyin: Boolean(bound?.douyin),
      qq: Boolean(bound?.qq),
      email: Boolean(known.email),
    },
    document_count: 0,
    post_count: countPosts(data, account),
    followers_count: 0,
    following_count: 0,
    collection_count: 0,
    contribution_points: pointsOf(data, account, today),
    isLoggedIn: true,
  };
}

/** Fields that aren't sent stay as they are. */
const changes = z
  .object({
    nickname: z.string().trim().min(1).max(20),
    avatar: z.union([z.literal(''), z.url({ protocol: /^https?$/ })]),
    gender: z.union([z.literal(0), z.literal(1), z.literal(2)]),
    birthday: z.iso.datetime(),
    introduction: z.string().max(50),
    school_id: z.string().regex(/^([0-9a-f]{24})?$/i),
    school_name: z.string().trim().min(1).max(50),
    department: z.string(),
    enrollment_year: z.number().int().min(1990).max(2100).nullable(),
  })
  .partial()
  .refine((given) => (given.school_id === undefined) === (given.school_name === undefined), 'school');

export const user = (world: World) => {
  const { store, now } = world;
  return new Hono<Env>()
    .get('/profile', (c) => ok(c, profileOf(store.data, c.get('account'), now(), c.req.url)))
    .put('/profile', async (c) => {
      const account = c.get('account');
      const { school_id, school_name, ...rest } = await bodyOf(c, changes);
      if (school_id !== undefined && school_name !== undefined) {
        chooseSchool(account, school_id, school_name, now());
      }
      Object.assign(account, rest);
      account.profile_completed ||= Boolean(account.nickname);
      return ok(c, profileOf(store.data, account, now(), c.req.url), { message: '更新成功' });
    })
    .post('/delete-account', (c) => {
      c.get('account').deletionAsked ??= now().getTime();
      return ok(c);
    })
    .route('/email', emailChange(world));
};

function chooseSchool(account: Account, id: string, typedName: string, today: Date) {
  const listed = id && id !== NO_SCHOOL_ID;
  const name = listed ? schoolById(id)?.name : typedName;
  if (!name) throw new Refusal(400, '学校不存在');
  if (id === account.school_id && name === account.school_name) return;
  if (account.school_name) {
    if (changesLeft(account.school_changes, today) === 0) {
      throw new Refusal(200, '每个自然年最多修改三次学校信息');
    }
    account.school_changes.push(today.getFullYear());
  }
  account.school_id = id;
  account.school_name = name;
}
