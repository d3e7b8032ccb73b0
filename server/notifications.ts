import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono } from 'hono';
import { z } from 'zod';
import type { NotificationRecord, PushEndpoint } from '@/api/user';
import type { World } from './app';
import { bodyOf, ok, pictureAddress, queryOf, Refusal, type Env } from './reply';
import { areaData, newId, type Account, type Data } from './store';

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

/** Readers at a table under a lamp, put together from the app's own faces. */
export const pictures = () =>
  new Hono<Env>().get('/study-evening.svg', async (c) => {
    const reader = async (name: string, x: number, size: number) => {
      const face = await readFile(join(__dirname, '..', 'assets', 'images', 'Userpics', `${name}.png`));
      const middle = `cx="${x}" cy="${262 - size / 2}" r="${size / 2}"`;
      return `<clipPath id="c${x}"><circle ${middle}/></clipPath><image clip-path="url(#c${x})" x="${x - size / 2}" y="${262 - size}"
        width="${size}" height="${size}" href="data:image/png;base64,${face.toString('base64')}"/>`;
    };
    const readers = await Promise.all([reader('Funny Bunny-2', 170, 164), reader('Guacamole-1', 358, 196), reader('No Comments', 546, 164)]);
    c.header('Content-Type', 'image/svg+xml');
    c.header('Cache-Control', 'max-age=86400');
    return c.body(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 716 336"><path fill="#22407f" d="M0 0h716v336H0z"/>
      <rect x="584" y="28" width="104" height="82" rx="12" fill="#0f2a5f"/><circle cx="650" cy="62" r="14" fill="#ffdf8a"/>
      <path fill="#ff8a6b" d="M36 40h18v54H36z"/><path fill="#ffc93c" d="M58 50h16v44H58z"/><path fill="#a9e5d0" d="M78 36h20v58H78z"/>
      <rect x="28" y="92" width="124" height="8" rx="4" fill="#f0b36b"/><path fill="#f0b36b" d="M0 262h716v74H0z"/>${readers.join('')}</svg>`);
  });
