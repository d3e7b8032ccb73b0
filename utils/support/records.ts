import {
  exploreSubmissionsApi,
  type CreateSubmissionBody,
  type ExploreSubmission,
  type SubmissionTexts,
} from '@/api/explore-submissions';
import { feedbackApi, type CreateFeedbackBody, type FeedbackRecord } from '@/api/feedback';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { saved, savedList } from '@/utils/http/saved';
import type { SupportTopic } from './forms';

/** Something that the student has sent: a ticket is a conversation, a submission is reviewed. */
export type SupportRecord = { ticket: FeedbackRecord } | { submission: ExploreSubmission };

/** The newest of one topic; older ones aren't asked for. */
export async function loadRecords(topic: SupportTopic): Promise<SupportRecord[]> {
  const page = { current: 1, pageSize: 20 };
  if (topic === 'feedback' || topic === 'adaptation') {
    return (await savedList(feedbackApi.getMyFeedbackList({ ...page, type: topic }))).map((ticket) => ({ ticket }));
  }
  return (await savedList(exploreSubmissionsApi.getMyList({ ...page, type: topic }))).map((submission) => ({ submission }));
}

/** The whole of what the list tells only in short. */
export async function loadRecord(record: SupportRecord): Promise<SupportRecord> {
  if ('ticket' in record) {
    const { data: ticket } = await saved(feedbackApi.getMyFeedbackDetail(record.ticket._id));
    if (ticket) return { ticket };
  } else {
    const { data: submission } = await saved(exploreSubmissionsApi.getMyDetail(record.submission._id));
    if (submission) return { submission };
  }
  throw new Error(translate('common.loadFailed'));
}

export const idOf = (record: SupportRecord) => ('ticket' in record ? record.ticket : record.submission)._id;

/** What tells one record of a topic from another: the server keeps no account at a school. */
const gistOf = ({ content, title_i18n: names }: { content?: string; title_i18n?: SubmissionTexts }) =>
  content?.split('\n学号/账号：')[0] ?? chineseFirst(names);

export const isRecordOf = (record: SupportRecord, sent: CreateFeedbackBody | CreateSubmissionBody) =>
  gistOf('ticket' in record ? record.ticket : record.submission) === gistOf(sent);

interface State {
  text: TextKey;
  tone: 'quiet' | 'brand' | 'success' | 'danger';
}

const STATES: Record<string, State> = {
  open: { text: 'feedback.statusOpen', tone: 'quiet' },
  replied: { text: 'feedback.statusReplied', tone: 'brand' },
  closed: { text: 'feedback.statusClosed', tone: 'success' },
  pending: { text: 'featureSubmit.statusPending', tone: 'quiet' },
  approved: { text: 'featureSubmit.statusApproved', tone: 'success' },
  rejected: { text: 'featureSubmit.statusRejected', tone: 'danger' },
};

/** A state that this version doesn't know is shown as it comes. */
export function stateOf(record: SupportRecord, t: (key: TextKey) => string): { text: string; tone: State['tone'] } {
  const { status } = 'ticket' in record ? record.ticket : record.submission;
  if (!Object.hasOwn(STATES, status)) return { text: status, tone: 'quiet' };
  const { text, tone } = STATES[status];
  return { text: t(text), tone };
}

/** The Chinese text before the English one, whatever the app's language is. */
export const chineseFirst = (texts: SubmissionTexts | undefined): string | undefined =>
  ['zh-CN', 'zh_CN', 'en-US', 'en_US'].map((language) => texts?.[language]).find(Boolean);

const EXCERPT = 40;

/** What a submission is called in the list; nothing when it has no name. */
export function titleOf({ type, title_i18n: names, content = '' }: ExploreSubmission): string | undefined {
  if (type === 'feature') return chineseFirst(names);
  const signs = [...content];
  return signs.length > EXCERPT ? `${signs.slice(0, EXCERPT).join('')}...` : content;
}
