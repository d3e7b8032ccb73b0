import { createHash, createHmac, randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { Hono } from 'hono';
import { z } from 'zod';
import type { DocumentComment, DocumentRecord } from '@/api/documents';
import type { World } from '../app';
import { MINUTE } from '../codes';
import { pictureFiles } from '../pages/picture-files';
import { bodyOf, ok, pictureAddress, queryOf, Refusal, type Env } from '../reply';
import { onlyOnce } from '../repeats';
import { guestsToo, readerOf } from '../sessions';
import { areaData, newId, type Account, type Data, type Store } from '../store';
import { say } from '../texts';

/** Waits for its review, published, taken off the shelf, removed. */
export const STATUS = { waiting: 0, published: 1, off: 2, removed: 3 } as const;

/** What a change of points is for. */
export const REASON = { upload: 1, download: 2, passed: 3, rejected: 4 } as const;

type Text = Record<string, string>;

export interface StoredDocument
  extends Pick<DocumentRecord, 'title' | 'ext' | 'file_name' | 'file_size' | 'download_count' | 'page_count' | 'word_count' | 'audit_reason'> {
  _id: string;
  ownerId: string;
  title_i18n?: Text;
  description: string;
  category: string;
  /** Empty for every school. */
  schoolId: string;
  schoolName: string;
  create_time: string;
  price: number;
  status: number;
  /** When its review is done, in milliseconds. */
  reviewedAt: number;
  /** In the storage, or the name of one in documents/. */
  file: string;
  hash: string;
  previews: string[];
  paidBy: string[];
}

interface StoredComment {
  _id: string;
  documentId: string;
  accountId: string;
  content: string;
  create_time: string;
  /** Until then only its author sees it, in milliseconds. */
  publicAt: number;
}

interface StoredEntry {
  _id: string;
  user_id: string;
  type: number;
  amount: number;
  description: string;
  related_id: string;
  create_time: string;
}

interface StoredReport {
  documentId: string;
  accountId: string;
  reason: string;
  description: string;
}

export const keptDocuments = areaData('documents', {
  /** The newest first, as are the others. */
  documents: [] as StoredDocument[],
  comments: [] as StoredComment[],
  entries: [] as StoredEntry[],
  reports: [] as StoredReport[],
});

export function pointsOf(data: Data, { _id }: Account, now: Date): number {
  reviewDocuments(data, now);
  return keptDocuments(data).entries.reduce((sum, { user_id, amount }) => sum + (user_id === _id ? amount : 0), 0);
}

/** Six, each with the words by which a typed one is sorted into it. The last one takes the rest. */
const CATEGORIES: [id: string, title: Text, words: RegExp][] = [
  ['courseware', say('课件', '投影片', 'Slides', 'スライド', '강의 자료', 'Diaporamas', 'Diapositivas'), /课件|幻灯|ppt|slide|lecture|diapo/i],
  ['notes', say('笔记', '筆記', 'Notes', 'ノート', '필기', 'Notes de cours', 'Apuntes'), /笔记|总结|速查|note|fiche|summary/i],
  ['exams', say('试卷', '考古題', 'Past Exams', '過去問', '기출문제', 'Annales', 'Exámenes'), /试卷|真题|期末|期中|exam|test|annale/i],
  ['theses', say('论文', '論文', 'Theses', '論文', '논문', 'Mémoires', 'Trabajos'), /论文|thesis|paper|mémoire/i],
  ['reports', say('报告', '報告', 'Reports', 'レポート', '보고서', 'Rapports', 'Informes'), /报告|实验|report|lab|rapport/i],
  ['other', say('其他', '其他', 'Other', 'その他', '기타', 'Autres', 'Otros'), /$/],
];

const categoryOf = (typed: string) => CATEGORIES.find(([, , words]) => words.test(typed))![0];

/** What has waited long enough is reviewed when somebody looks. */
function reviewDocuments(data: Data, now: Date) {
  for (const document of keptDocuments(data).documents) {
    if (document.status !== STATUS.waiting || document.reviewedAt > now.getTime()) continue;
    const passes = document.description.length >= 10;
    document.status = passes ? STATUS.published : STATUS.removed;
    if (!passes) document.audit_reason = '介绍太短，看不出内容和适用的考试。补充后可以重新上传。';
    addEntry(data, document.ownerId, passes ? REASON.passed : REASON.rejected, passes ? 10 : 0, document, new Date(document.reviewedAt));
  }
}

export function addEntry(data: Data, user_id: string, type: number, amount: number, document: StoredDocument, at: Date) {
  const { title: description, _id: related_id } = document;
  keptDocuments(data).entries.unshift({ _id: newId(), user_id, type, amount, description, related_id, create_time: at.toISOString() });
}

const mayRead = ({ status, schoolId }: StoredDocument, reader?: Account) =>
  status === STATUS.published && (!schoolId || schoolId === reader?.school_id);

const isPaid = ({ ownerId, paidBy }: StoredDocument, reader?: Account) =>
  !!reader && (ownerId === reader._id || paidBy.includes(reader._id));

const OWN_FILES = join(__dirname, '..', 'documents');

/** Whoever has the address of a file has the file, for ten minutes. */
const secret = randomBytes(32);
const signatureOf = (id: string, until: string) => createHmac('sha256', secret).update(`${id}\n${until}`).digest('hex');

const readDocument = ({ files }: Store, { file }: StoredDocument): Uint8Array | null =>
  file.startsWith('storage/') ? files.read(file) : readFileSync(join(OWN_FILES, basename(file)));

const paging = z.object({
  current: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
});
const search = paging.extend({
  category: z.string().optional(),
  title: z.string().trim().toLowerCase().default(''),
  school_id: z.string().optional(),
});
const olderThan = z.object({ limit: z.coerce.number().int().min(1).max(100).default(20), before: z.string().optional() });

const newDocument = z.object({
  title: z.string().trim().min(1).max(100),
  description: z.string().trim().min(1).max(500),
  cos_key: z.string().regex(/^storage\/document\//),
  file_name: z.string().trim().min(1).max(255),
  file_size: z.number().int().min(0).max(50 * 1024 * 1024),
  ext: z.enum(['pdf', 'doc', 'docx', 'ppt', 'pptx', 'xlsx', 'xls']),
  file_hash: z.string().regex(/^[0-9a-f]{64}$/),
  category: z.string().trim().min(1).max(50),
  is_general: z.boolean(),
  school_id: z.string().nullable(),
});
const newComment = z.object({ content: z.string().trim().min(1).max(300) });
const newReport = z.object({
  reason: z.enum(['illegal', 'fraud', 'false_information', 'infringement', 'other']),
  description: z.string().trim().max(500),
});

export const documents = (world: World) => {
  const { store, now } = world;
  const once = onlyOnce(world);
  const { data } = store;
  const kept = () => keptDocuments(data);
  const accountById = (id: string) => data.accounts.find(({ _id }) => _id === id);

  const found = (id: string, reader?: Account): StoredDocument => {
    const document = kept().documents.find(({ _id }) => _id === id);
    if (!document || !mayRead(document, reader)) throw new Refusal(404, '资料不存在或已下架');
    return document;
  };

  const recordOf = (document: StoredDocument, asked: string, reader?: Account): DocumentRecord => {
    const { ownerId, category, schoolId, schoolName, price, reviewedAt, file, hash, previews, paidBy, status, audit_reason, ...rest } = document;
    const owner = accountById(ownerId);
    return {
      ...rest,
      download_price: price,
      display_download_cost: isPaid(document, reader) ? 0 : price,
      display_download_count: document.download_count,
      is_general: !schoolId,
      school_name: schoolName,
      preview_images: previews.map((name) => pictureAddress(`/document-files/previews/${name}`, asked)),
      uploader_avatar: pictureAddress(owner?.avatar ?? '', asked),
      uploader_nickname: owner?.nickname ?? '',
      ...(ownerId === reader?._id && { status, audit_reason }),
    };
  };

  const commentOf = (comment: StoredComment, asked: string): DocumentComment => {
    const { _id, content, create_time, accountId, publicAt } = comment;
    const author = accountById(accountId);
    return {
      _id,
      content,
      create_time,
      author_nickname: author?.nickname ?? '',
      author_avatar: pictureAddress(author?.avatar ?? '', asked),
      author_school_name: author?.school_name ?? '',
      status: publicAt > now().getTime() ? 2 : 1,
    };
  };

  const commentsOf = ({ _id }: StoredDocument, reader?: Account) =>
    kept().comments.filter(
      ({ documentId, accountId, publicAt }) =>
        documentId === _id && (publicAt <= now().getTime() || accountId === reader?._id),
    );

  return new Hono<Env>()
    .use(async (_, next) => {
      reviewDocuments(data, now());
      await next();
    })
    .get('/categories', guestsToo, (c) =>
      ok(c, CATEGORIES.map(([category_id, title_i18n]) => ({ category_id, title_i18n }))),
    )
    .get('/', guestsToo, (c) => {
      const reader = readerOf(c);
      const { current, pageSize, category, title, school_id } = queryOf(c, search);
      const all = kept().documents.filter(
        (one) =>
          mayRead(one, reader) &&
          (!category || one.category === category) &&
          (!school_id || one.schoolId === school_id) &&
          [one.title, ...Object.values(one.title_i18n ?? {})].some((text) => text.toLowerCase().includes(title)),
      );
      const page = all.slice((current - 1) * pageSize, current * pageSize);
      return ok(c, page.map((one) => recordOf(one, c.req.url, reader)), { total: all.length, current, pageSize });
    })
    .get('/my', (c) => {
      const { current, pageSize } = queryOf(c, paging);
      const account = c.get('account');
      const all = kept().documents.filter(({ ownerId }) => ownerId === account._id);
      const page = all.slice((current - 1) * pageSize, current * pageSize);
      return ok(c, page.map((one) => recordOf(one, c.req.url, account)), { total: all.length, current, pageSize });
    })
    .get('/contribution-logs', (c) => {
      const { current, pageSize } = queryOf(c, paging);
      const all = kept().entries.filter(({ user_id }) => user_id === c.get('account')._id);
      return ok(c, all.slice((current - 1) * pageSize, current * pageSize), { total: all.length, current, pageSize });
    })
    .post('/', async (c) => {
      const account = c.get('account');
      const { cos_key, file_hash, category, is_general, school_id, ...fields } = await bodyOf(c, newDocument);
      const same = kept().documents.find(({ hash, status }) => hash === file_hash && status !== STATUS.removed);
      // The answer to the first try got lost.
      if (same?.ownerId === account._id) return ok(c);
      if (same) throw new Refusal(200, '这份资料已经上传过');
      if (!is_general && (!school_id || school_id !== account.school_id)) throw new Refusal(400, '请先在学校信息中选择学校');
      const bytes = cos_key.split('/')[2] === account._id ? store.files.read(cos_key) : null;
      if (!bytes || createHash('sha256').update(bytes).digest('hex') !== file_hash) throw new Refusal(400, '文件不存在或不完整');
      kept().documents.unshift({
        ...fields,
        _id: newId(),
        ownerId: account._id,
        file: cos_key,
        hash: file_hash,
        category: categoryOf(category),
        schoolId: is_general ? '' : account.school_id,
        schoolName: is_general ? '' : account.school_name,
        create_time: now().toISOString(),
        price: 5,
        status: STATUS.waiting,
        reviewedAt: now().getTime() + MINUTE,
        download_count: 0,
        previews: [],
        paidBy: [],
      });
      return ok(c);
    })
    .get('/:id', guestsToo, (c) => ok(c, recordOf(found(c.req.param('id'), readerOf(c)), c.req.url, readerOf(c))))
    .post('/:id/download', (c) => {
      const account = c.get('account');
      const document = found(c.req.param('id'), account);
      if (!isPaid(document, account)) {
        const points = pointsOf(data, account, now());
        if (points < document.price) {
          const figures = { current_points: points, required_points: document.price };
          throw new Refusal(400, '贡献值不足', 'INSUFFICIENT_CONTRIBUTION', figures);
        }
        document.paidBy.push(account._id);
        if (document.price) addEntry(data, account._id, REASON.download, -document.price, document, now());
      }
      document.download_count++;
      const until = String(now().getTime() + 10 * MINUTE);
      const query = new URLSearchParams({ until, signature: signatureOf(document._id, until) });
      const download_url = new URL(`/document-files/${document._id}?${query}`, c.req.url).href;
      return ok(c, { download_url, file_name: document.file_name });
    })
    .get('/:id/comments', guestsToo, (c) => {
      const { limit, before } = queryOf(c, olderThan);
      const all = commentsOf(found(c.req.param('id'), readerOf(c)), readerOf(c));
      const rest = before ? all.filter(({ create_time }) => create_time < before) : all;
      const page = rest.slice(0, limit).map((one) => commentOf(one, c.req.url));
      return ok(c, page, { comment_count: all.length, has_more: rest.length > limit });
    })
    .post('/:id/comments', once, async (c) => {
      const account = c.get('account');
      const document = found(c.req.param('id'), account);
      const { content } = await bodyOf(c, newComment);
      const waits = /https?:\/\/|www\./i.test(content);
      const comment: StoredComment = {
        _id: newId(),
        documentId: document._id,
        accountId: account._id,
        content,
        create_time: now().toISOString(),
        publicAt: now().getTime() + (waits ? MINUTE : 0),
      };
      kept().comments.unshift(comment);
      return ok(c, { comment: commentOf(comment, c.req.url), comment_count: commentsOf(document, account).length });
    })
    .post('/:id/reports', once, async (c) => {
      const { _id: accountId } = c.get('account');
      const { _id: documentId } = found(c.req.param('id'), c.get('account'));
      kept().reports.unshift({ documentId, accountId, ...(await bodyOf(c, newReport)) });
      return ok(c);
    });
};

/** The files themselves lie on a server of their own, which knows no students. */
export const documentFiles = ({ store, now }: World) =>
  new Hono<Env>()
    .route('/previews', pictureFiles(OWN_FILES, 'webp'))
    .get('/:id', (c) => {
      const { until = '', signature } = c.req.query();
      const id = c.req.param('id');
      if (signature !== signatureOf(id, until) || Number(until) < now().getTime()) return c.text('AccessDenied', 403);
      const document = keptDocuments(store.data).documents.find(({ _id }) => _id === id);
      const bytes = document && readDocument(store, document);
      if (!bytes) return c.notFound();
      return c.body(new Uint8Array(bytes), 200, {
        'Content-Type': 'application/octet-stream',
        'Content-Length': String(bytes.length),
        'Content-Disposition': 'attachment',
        'X-Content-Type-Options': 'nosniff',
      });
    });
