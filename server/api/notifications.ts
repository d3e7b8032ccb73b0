import { Hono } from 'hono';
import { z } from 'zod';
import type { NotificationRecord, PushEndpoint } from '@/api/user';
import type { World } from '../app';
import { bodyOf, ok, pictureAddress, queryOf, Refusal, type Env } from '../reply';
import { areaData, newId, type Account, type Data } from '../store';

type Text = NonNullable<NotificationRecord['title_i18n']>;

interface StoredMessage extends Omit<NotificationRecord, 'is_read' | 'createdAt'> {
  /** The accounts that have it; each reads and deletes it for itself. */
  to: string[];
  readBy: string[];
  createdAt: string;
}

const kept = areaData('notifications', {
  messages: [] as StoredMessage[],
  /** Where a phone can be reached, by its token. A phone belongs to whoever signed in last. */
  endpoints: {} as Record<string, PushEndpoint & { accountId: string }>,
});

export interface NewMessage extends Omit<StoredMessage, 'id' | 'to' | 'readBy' | 'title_i18n' | 'content_i18n' | 'content_rich_i18n'> {
  title_i18n?: Text;
  content_i18n?: Text;
  content_rich_i18n?: Text;
  isRead?: boolean;
}

/** Puts a message into students' inboxes. One to several of them is a broadcast. */
export function addMessage(data: Data, to: Account | Account[], { isRead = false, ...fields }: NewMessage) {
  const ids = [to].flat().map(({ _id }) => _id);
  const id = Array.isArray(to) ? `broadcast_${newId()}` : newId();
  kept(data).messages.push({ ...fields, id, to: ids, readBy: isRead ? ids : [] });
}

const messagesOf = (data: Data, { _id }: Account) =>
  kept(data)
    .messages.filter(({ to }) => to.includes(_id))
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));

export const endpointsOf = (data: Data, { _id }: Account) =>
  Object.values(kept(data).endpoints).filter(({ accountId }) => accountId === _id);

const paging = z.object({
  page: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
});

export function notifications({ store: { data } }: World) {
  const own = (account: Account, id: string): StoredMessage => {
    const message = messagesOf(data, account).find((one) => one.id === id);
    if (!message) throw new Refusal(404, '消息不存在或已删除');
    return message;
  };

  const read = (account: Account, messages: StoredMessage[]) => {
    for (const { readBy } of messages) if (!readBy.includes(account._id)) readBy.push(account._id);
  };

  return new Hono<Env>()
    .get('/', (c) => {
      const { page, pageSize } = queryOf(c, paging);
      const all = messagesOf(data, c.get('account'));
      const shown = all.slice((page - 1) * pageSize, page * pageSize);
      return ok(c, shown.map((one) => recordOf(one, c.get('account'), c.req.url)), { total: all.length });
    })
    .get('/unread-count', (c) => {
      const { _id } = c.get('account');
      return ok(c, { count: messagesOf(data, c.get('account')).filter(({ readBy }) => !readBy.includes(_id)).length });
    })
    .put('/read-all', (c) => {
      read(c.get('account'), messagesOf(data, c.get('account')));
      return ok(c);
    })
    .get('/:id', (c) => ok(c, recordOf(own(c.get('account'), c.req.param('id')), c.get('account'), c.req.url)))
    .put('/:id/read', (c) => {
      read(c.get('account'), [own(c.get('account'), c.req.param('id'))]);
      return ok(c);
    })
    .delete('/:id', (c) => {
      const message = own(c.get('account'), c.req.param('id'));
      if (message.id.startsWith('broadcast_')) throw new Refusal(400, '公告不能删除');
      kept(data).messages = kept(data).messages.filter((one) => one !== message);
      return ok(c, null, { message: '删除成功' });
    });
}

/** Pictures of this server get its whole address: the text is read on a page without one. */
function recordOf({ to, readBy, ...message }: StoredMessage, { _id }: Account, asked: string): NotificationRecord {
  const whole = (text: string) => text.replaceAll(/(?<= src=")\/[^"]+/g, (picture) => pictureAddress(picture, asked));
  const rich = message.content_rich_i18n;
  return {
    ...message,
    is_read: readBy.includes(_id),
    content_rich: message.content_rich && whole(message.content_rich),
    content_rich_i18n:
      typeof rich === 'object'
        ? Object.fromEntries(Object.entries(rich).map(([language, text]) => [language, whole(text)]))
        : rich && whole(rich),
  };
}

const endpoint = z.object({
  provider: z.enum(['fcm', 'honor', 'huawei', 'oppo', 'vivo', 'xiaomi']),
  token: z.string().min(1),
  platform: z.literal('android'),
  channel: z.string().optional(),
  timeZone: z.string().optional(),
  metadata: z.object({ xiaomiSuperIslandEnabled: z.boolean(), xiaomiSuperIslandTableId: z.string() }).optional(),
});

export const pushEndpoints = ({ store: { data } }: World) =>
  new Hono<Env>().put('/', async (c) => {
    const given = await bodyOf(c, endpoint);
    const { endpoints } = kept(data);
    const accountId = c.get('account')._id;
    const known = endpoints[given.token];
    // A phone that registers again says nothing about its island, which stays as it was.
    endpoints[given.token] = { ...(known?.accountId === accountId && { metadata: known.metadata }), ...given, accountId };
    return ok(c);
  });
