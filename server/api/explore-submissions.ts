import { Hono } from 'hono';
import { z } from 'zod';
import type { CreateSubmissionBody, ExploreSubmission } from '@/api/explore-submissions';
import type { World } from '../app';
import { bodyOf, ok, queryOf, Refusal, type Env } from '../reply';
import { onlyOnce } from '../repeats';
import { areaData, newId, type Account, type Data } from '../store';

type StoredSubmission = ExploreSubmission & {
  accountId: string;
  /** When it will have been looked at, in milliseconds. */
  reviewedAt?: number;
};

/** The newest first. */
const kept = areaData('submissions', { submissions: [] as StoredSubmission[] });

export function addSubmission(
  data: Data,
  { _id: accountId }: Account,
  submission: CreateSubmissionBody & Partial<StoredSubmission>,
) {
  kept(data).submissions.unshift({ status: 'pending', ...submission, _id: newId(), accountId });
}

const text = (longest: number) => z.string().trim().min(1).max(longest);

const inLanguages = (longest: number) =>
  z
    .object({ 'zh-CN': text(longest).optional(), 'en-US': text(longest).optional() })
    .transform((texts) => Object.fromEntries(Object.entries(texts).filter(([, one]) => one)) as Record<string, string>)
    .refine((texts) => Object.keys(texts).length > 0, '至少填写一种语言');

const newSubmission = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('feature'),
    title_i18n: inLanguages(100),
    description_i18n: inLanguages(500).optional(),
    code_or_link: text(10_000),
  }),
  z.object({ type: z.literal('demand'), content: text(5000) }),
]);

const ofKind = z.object({
  current: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
  type: z.enum(['feature', 'demand']),
});

/** Reviewers need a minute, and like everything. */
const REVIEWING = 60_000;

export const exploreSubmissions = (world: World) => {
  const { store, now } = world;
  const { data } = store;
  const recordOf = ({ accountId, reviewedAt, ...submission }: StoredSubmission): ExploreSubmission => ({
    ...submission,
    status: reviewedAt && reviewedAt <= now().getTime() ? 'approved' : submission.status,
  });
  const own = ({ _id }: Account) => kept(data).submissions.filter(({ accountId }) => accountId === _id);

  return new Hono<Env>()
    .post('/', onlyOnce(world), async (c) => {
      const submission = await bodyOf(c, newSubmission);
      addSubmission(data, c.get('account'), { ...submission, reviewedAt: now().getTime() + REVIEWING });
      return ok(c);
    })
    .get('/my', (c) => {
      const { current, pageSize, type } = queryOf(c, ofKind);
      const all = own(c.get('account')).filter((submission) => submission.type === type);
      return ok(c, all.slice((current - 1) * pageSize, current * pageSize).map(recordOf), { total: all.length });
    })
    .get('/:id', (c) => {
      const found = own(c.get('account')).find(({ _id }) => _id === c.req.param('id'));
      if (!found) throw new Refusal(404, '提交记录不存在');
      return ok(c, recordOf(found));
    });
};
