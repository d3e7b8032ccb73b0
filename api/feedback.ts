import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';

/** A picture that was uploaded for a ticket. */
export interface FeedbackAttachment {
  url: string;
  name: string;
  mimeType: string;
  /** Bytes; 0 where the phone doesn't tell. */
  size: number;
}

export interface FeedbackMeta {
  platform: string;
  /** "Android 15" */
  systemVersion: string;
  /** "1.4.2 (57)" */
  appVersion: string;
  deviceModel?: string;
}

export interface CreateFeedbackBody {
  /** A first line "[系统适配]" asks for a school's system to be supported. */
  content: string;
  importance: 'high' | 'medium';
  contact?: string;
  attachments: FeedbackAttachment[];
  meta: FeedbackMeta;
}

export interface FeedbackReply {
  /** Whoever isn't "user" belongs to support. */
  sender_type: string;
  content: string;
  create_time: string;
}

export interface FeedbackRecord {
  _id: string;
  /** "open", "replied" or "closed"; a later server may know more. */
  status: string;
  content?: string;
  /** These come with a single ticket only. */
  attachments?: FeedbackAttachment[];
  replies?: FeedbackReply[];
}

export type FeedbackKind = 'feedback' | 'adaptation';

/** Tickets: what doesn't work, and schools that aren't supported yet. */
export const feedbackApi = {
  createFeedback: (body: CreateFeedbackBody) => request.post('/api/feedback', body, { encrypt: true }),
  getMyFeedbackList: (params: { current: number; pageSize: number; type: FeedbackKind }) =>
    request.get<FeedbackRecord[] | undefined>('/api/feedback/my', { params }),
  getMyFeedbackDetail: (id: string) => request.get<FeedbackRecord | undefined>(path`/api/feedback/${id}`),
  replyMyFeedback: (id: string, content: string) =>
    request.post<FeedbackRecord | undefined>(path`/api/feedback/${id}/reply`, { content }, { encrypt: true }),
};
