import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';

/** By language: "zh-CN" and "en-US"; older records write "zh_CN" and "en_US". */
export type SubmissionTexts = Record<string, string>;

export type CreateSubmissionBody =
  | { type: 'feature'; title_i18n: SubmissionTexts; description_i18n?: SubmissionTexts; code_or_link: string }
  | { type: 'demand'; content: string };

export type SubmissionKind = CreateSubmissionBody['type'];

export interface ExploreSubmission {
  _id: string;
  type: SubmissionKind;
  /** "pending", "approved" or "rejected"; a later server may know more. */
  status: string;
  title_i18n?: SubmissionTexts;
  description_i18n?: SubmissionTexts;
  code_or_link?: string;
  content?: string;
  admin_note?: string;
}

/** Tools that students offer for the Efficiency tab, and tools that they wish for. */
export const exploreSubmissionsApi = {
  create: (body: CreateSubmissionBody) => request.post('/api/explore-submissions', body),
  getMyList: (params: { current: number; pageSize: number; type: SubmissionKind }) =>
    request.get<ExploreSubmission[] | undefined>('/api/explore-submissions/my', { params }),
  getMyDetail: (id: string) => request.get<ExploreSubmission | undefined>(path`/api/explore-submissions/${id}`),
};
