import { randomInt } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod';
import type { PartnerConfig, PartnerInfo, PartnerInvite, PartnerScheduleData } from '@/api/partner';
import type { World } from '../app';
import { bodyOf, ok, pictureAddress, Refusal, type Env } from '../reply';
import { areaData, type Account } from '../store';
import { configOf, tablesOf } from './tables';

interface Link {
  accountIds: [string, string];
  /** The common look. */
  config: PartnerConfig;
}

export const partners = areaData('partner', {
  links: [] as Link[],
  /** By code. */
  invites: {} as Record<string, { accountId: string; until: number }>,
});

/** Nothing that could be mistaken for something else when it is read out. */
const CODE_CHARACTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
const CODE_LIFE = 30 * 60_000;

export function partner({ store: { data }, now }: World) {
  const findAccount = (id?: string) => data.accounts.find(({ _id, closed }) => _id === id && !closed);

  /** A link ends with either account. */
  const linkOf = ({ _id }: Account) =>
    partners(data).links.find(({ accountIds }) => accountIds.includes(_id) && accountIds.every(findAccount));

  const partnerOf = (account: Account) => findAccount(linkOf(account)?.accountIds.find((one) => one !== account._id));

  /** A student has one code at most. */
  const forgetInvite = (account: Account) => {
    const { invites } = partners(data);
    for (const [code, { accountId }] of Object.entries(invites)) if (accountId === account._id) delete invites[code];
  };

  const describe = ({ nickname, avatar }: Account, asked: string): PartnerInfo => ({
    nickname,
    avatar: pictureAddress(avatar, asked),
  });

  const linked = (account: Account): Link => {
    const link = linkOf(account);
    if (!link) throw new Refusal(400, '未绑定伴侣');
    return link;
  };

  return new Hono<Env>()
    .get('/info', (c) => {
      const found = partnerOf(c.get('account'));
      return ok(c, found && describe(found, c.req.url));
    })
    .post('/invite', (c) => {
      const account = c.get('account');
      if (linkOf(account)) throw new Refusal(400, '您已经绑定了伴侣，请先解绑后再生成邀请码');
      forgetInvite(account);
      const code = Array.from({ length: 6 }, () => CODE_CHARACTERS[randomInt(CODE_CHARACTERS.length)]).join('');
      const until = now().getTime() + CODE_LIFE;
      partners(data).invites[code] = { accountId: account._id, until };
      return ok(c, { code, expiresAt: new Date(until).toISOString() } satisfies PartnerInvite);
    })
    .post('/bind', async (c) => {
      const account = c.get('account');
      const { code } = await bodyOf(c, z.object({ code: z.string().trim().toUpperCase() }));
      const { invites, links } = partners(data);
      const invite = Object.hasOwn(invites, code) ? invites[code] : undefined;
      const other = findAccount(invite?.accountId);
      if (linkOf(account)) throw new Refusal(400, '您已经绑定了伴侣，请先解绑');
      if (!invite || !other || invite.until < now().getTime()) throw new Refusal(400, '邀请码无效或已过期');
      if (other === account) throw new Refusal(400, '不能绑定自己');
      if (linkOf(other)) throw new Refusal(400, '对方已经绑定了其他人');
      forgetInvite(account);
      forgetInvite(other);
      links.push({ accountIds: [other._id, account._id], config: {} });
      return ok(c, describe(other, c.req.url), { message: '绑定成功' });
    })
    .delete('/unbind', (c) => {
      const link = linked(c.get('account'));
      partners(data).links = partners(data).links.filter((one) => one !== link);
      return ok(c, null, { message: '解绑成功' });
    })
    .get('/schedule', (c) => {
      const found = partnerOf(c.get('account'));
      if (!found) throw new Refusal(400, '未绑定伴侣');
      const [table = null] = tablesOf(data, found);
      const inTable = ({ tableId }: { tableId: string }) => tableId === table?._id;
      return ok(c, {
        table,
        schedules: data.rules.filter(inTable),
        courses: data.courses.filter(inTable),
        config: table ? configOf(data, table._id) : undefined,
      } satisfies PartnerScheduleData);
    })
    .get('/config', (c) => ok(c, linkOf(c.get('account'))?.config ?? {}))
    .put('/config', async (c) => {
      const link = linked(c.get('account'));
      link.config = await bodyOf(c, z.looseObject({}));
      return ok(c, link.config, { message: '保存成功' });
    });
}
