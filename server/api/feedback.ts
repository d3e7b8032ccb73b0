import { Hono } from 'hono';
import { z } from 'zod';
import type { FeedbackKind, FeedbackRecord, FeedbackReply } from '@/api/feedback';
import type { World } from '../app';
import { bodyOf, ok, pictureAddress, queryOf, Refusal, type Env } from '../reply';
import { onlyOnce } from '../repeats';
import { areaData, newId, type Account, type Data } from '../store';

export interface StoredTicket extends Required<FeedbackRecord> {
  accountId: string;
  type: FeedbackKind;
  /** The language in which the student uses the app. */
  language: string;
  /** When support will have answered, in milliseconds. */
  answerAt?: number;
}

/** The newest first. */
const kept = areaData('feedback', { tickets: [] as StoredTicket[] });

const ADAPTATION = '[系统适配]';

const REMOVED = '[CREDENTIALS_REDACTED]';
const SECRET = /vpn|密码|密碼|password|mot de passe|contraseña|パスワード|비밀번호/i;

/** A request to support a school comes with an account there, which isn't kept; nor is a note that may hold another. */
const withoutCredentials = (content: string) =>
  content.startsWith(ADAPTATION)
    ? content
        .replace(/^(学号\/账号|密码)：.*$/gm, `$1：${REMOVED}`)
        .replace(/^备注：[^]*/m, (note) => (SECRET.test(note) ? `备注：${REMOVED}` : note))
    : content;

export function addTicket(
  data: Data,
  { _id: accountId }: Account,
  ticket: Pick<StoredTicket, 'content'> & Partial<StoredTicket>,
): StoredTicket {
  const { content } = ticket;
  const stored: StoredTicket = {
    _id: newId(),
    accountId,
    type: content.startsWith(ADAPTATION) ? 'adaptation' : 'feedback',
    status: 'open',
    attachments: [],
    replies: [],
    language: 'zh',
    ...ticket,
    content: withoutCredentials(content),
  };
  kept(data).tickets.unshift(stored);
  return stored;
}

const text = (longest: number) => z.string().trim().min(1).max(longest);

const newTicket = z.object({
  content: text(5000),
  importance: z.enum(['high', 'medium']),
  contact: z.string().max(200).optional(),
  attachments: z
    .array(z.object({ url: z.url({ protocol: /^https?$/ }), name: z.string(), mimeType: z.string(), size: z.number() }))
    .max(6),
  meta: z.looseObject({}),
});

const ofKind = z.object({
  current: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
  type: z.enum(['feedback', 'adaptation']),
});

/** Somebody answers within half a minute; the second answer settles the matter. */
const ANSWERING = 30_000;

export const feedback = (world: World) => {
  const { store, now } = world;
  const { data } = store;
  const once = onlyOnce(world);
  const later = () => now().getTime() + ANSWERING;

  const own = ({ _id }: Account, id?: string) => {
    const found = kept(data).tickets.filter((ticket) => ticket.accountId === _id && (!id || ticket._id === id));
    if (id && !found.length) throw new Refusal(404, '反馈不存在或已删除');
    found.forEach((ticket) => answer(ticket, now()));
    return found;
  };

  const recordOf = ({ _id, status, content, attachments, replies }: StoredTicket, asked: string): FeedbackRecord => ({
    _id,
    status,
    content,
    attachments: attachments.map((one) => ({ ...one, url: pictureAddress(one.url, asked) })),
    replies,
  });

  return new Hono<Env>()
    .post('/', once, async (c) => {
      const { content, attachments } = await bodyOf(c, newTicket);
      addTicket(data, c.get('account'), {
        content,
        attachments,
        language: c.req.header('x-app-language'),
        answerAt: later(),
      });
      return ok(c);
    })
    .get('/my', (c) => {
      const { current, pageSize, type } = queryOf(c, ofKind);
      const all = own(c.get('account')).filter((ticket) => ticket.type === type);
      const page = all.slice((current - 1) * pageSize, current * pageSize);
      return ok(c, page.map(({ _id, status, content }) => ({ _id, status, content })), { total: all.length });
    })
    .get('/:id', (c) => {
      const [ticket] = own(c.get('account'), c.req.param('id'));
      return ok(c, recordOf(ticket, c.req.url));
    })
    .post('/:id/reply', once, async (c) => {
      const { content } = await bodyOf(c, z.object({ content: text(5000) }));
      const [ticket] = own(c.get('account'), c.req.param('id'));
      if (ticket.status === 'closed') throw new Refusal(400, '工单已关闭，无法回复');
      ticket.replies.push({ sender_type: 'user', content, create_time: now().toISOString() });
      ticket.answerAt = later();
      return ok(c, recordOf(ticket, c.req.url));
    });
};

/** Worked out when somebody looks, so that no timer has to run. */
function answer(ticket: StoredTicket, now: Date) {
  if (!ticket.answerAt || ticket.answerAt > now.getTime()) return;
  const answered = ticket.replies.filter(isSupport).length > 0;
  const words = ANSWERS[ticket.language] ?? ANSWERS[ticket.language.slice(0, 2)] ?? ANSWERS.en;
  ticket.replies.push({
    sender_type: 'support',
    content: words[answered ? 1 : 0],
    create_time: new Date(ticket.answerAt).toISOString(),
  });
  ticket.status = answered ? 'closed' : 'replied';
  delete ticket.answerAt;
}

const isSupport = ({ sender_type }: FeedbackReply) => sender_type !== 'user';

const ANSWERS: Record<string, [string, string]> = {
  zh: ['谢谢你告诉我们！我们正在查看，如果还有别的情况，可以在这里补充。', '已经处理好了，重新打开应用就能看到。谢谢你的耐心！'],
  'zh-TW': ['謝謝你告訴我們！我們正在查看，如果還有其他情況，可以在這裡補充。', '已經處理好了，重新開啟 App 就能看到。謝謝你的耐心！'],
  en: [
    'Thank you for telling us! We are looking into it. If there is anything else, just add it here.',
    'This is done now. Open the app again to see it. Thank you for your patience!',
  ],
  fr: [
    'Merci de nous l’avoir signalé ! Nous regardons cela. Vous pouvez ajouter des précisions ici.',
    'C’est réglé : rouvrez l’application pour le voir. Merci de votre patience !',
  ],
  es: [
    '¡Gracias por avisarnos! Lo estamos revisando. Si hay algo más, añádelo aquí.',
    'Ya está resuelto: vuelve a abrir la aplicación para verlo. ¡Gracias por tu paciencia!',
  ],
  ja: ['お知らせいただきありがとうございます。確認しています。ほかにもあれば、こちらにご記入ください。', '対応が完了しました。アプリを開き直してご確認ください。'],
  ko: ['알려 주셔서 감사합니다. 확인하고 있습니다. 더 알려 주실 내용이 있으면 여기에 적어 주세요.', '처리되었습니다. 앱을 다시 열어 확인해 주세요. 기다려 주셔서 감사합니다.'],
};
