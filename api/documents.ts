import type { RemoteText } from '@/i18n/remote-text';
import { ENV } from '@/utils/http/config';
import { path } from '@/utils/http/path';
import { request, type ApiResponse } from '@/utils/http/request';
import { buildSettings } from '@/utils/shell/build-settings';

/** The database behind the server sends some ids and moments wrapped up. */
export type DocumentId = string | { $oid?: string } | null | undefined;
export type DocumentTime = string | number | { $date: string | number };

export interface DocumentRecord {
  _id: DocumentId;
  title: string;
  title_i18n?: RemoteText;
  description?: string;
  description_i18n?: RemoteText;
  /** In lower case, without a dot. */
  ext?: string;
  file_name: string;
  /** In bytes. */
  file_size: number;
  download_price?: number;
  /** What this student would pay; it wins over the price of the document. */
  display_download_cost?: number;
  download_count: number;
  display_download_count?: number | null;
  /** For every school. */
  is_general?: boolean;
  school_name?: string;
  create_time: DocumentTime;
  page_count?: number | null;
  word_count?: number | null;
  /** Addresses of its first pages. */
  preview_images?: string[];
  uploader_avatar?: string;
  uploader_nickname?: string;
  /** Of one's own uploads: 0 waits for its review, 1 published, 2 taken off the shelf, 3 removed. */
  status?: number;
  /** Why it was removed. */
  audit_reason?: string;
}

export interface DocumentCategory {
  category_id: string;
  title_i18n?: RemoteText;
}

export interface DocumentComment {
  _id: string;
  content: string;
  create_time: DocumentTime;
  author_nickname?: string;
  author_avatar?: string;
  author_school_name?: string;
  /** 2 while it waits for its review. */
  status?: number;
}

/** One change of a student's points. Its fields come in either spelling. */
export interface ContributionLogEntry {
  _id?: DocumentId;
  id?: DocumentId;
  user_id?: string;
  userId?: string;
  type?: number | string;
  amount?: number | string;
  description?: string;
  desc?: string;
  /** The document, or only its id. */
  related_id?: string | Partial<DocumentRecord>;
  relatedId?: string | Partial<DocumentRecord>;
  create_time?: string;
  createTime?: string;
}

export interface PagedList<Item> {
  list: Item[];
  total: number;
  /** From 1. */
  page: number;
  limit: number;
  totalPages: number;
}

/** A page in either of the two forms in which the server sends it. */
export type PageOf<Item> = Item[] | (Partial<PagedList<Item>> & { current?: number; pageSize?: number });

interface PageQuery {
  /** From 1. */
  current?: number;
  pageSize?: number;
}

export interface DocumentQuery extends PageQuery {
  category?: string;
  /** Words to look for. */
  title?: string;
  school_id?: string;
}

export interface NewDocument {
  title: string;
  description: string;
  /** Where the file was put in the object store. */
  cos_key: string;
  file_name: string;
  file_size: number;
  ext: string;
  /** SHA-256 in lower-case hexadecimal digits. */
  file_hash: string;
  category: string;
  is_general: boolean;
  school_id: string | null;
}

export type ReportReason = 'illegal' | 'fraud' | 'false_information' | 'infringement' | 'other';

/** Stands beside the refusal of a download that the student has too few points for. */
export interface MissingPoints {
  code?: string;
  current_points?: number;
  required_points?: number;
}

export interface DownloadGrant {
  download_url?: string;
  file_name?: string;
}

export interface CommentCounts {
  /** Of the whole document. */
  comment_count?: number;
  /** There are older ones. */
  has_more?: boolean;
}

const DEFAULT_DOCUMENT_PRICE = 5;

export function normalizeDocumentId(value: unknown): string {
  if (typeof value === 'object' && value !== null && '$oid' in value) return String(value.$oid ?? '');
  return String(value ?? '');
}

/** An object that held no id reads like this. */
export const isDocumentId = (id: string): boolean => id !== '' && id !== '[object Object]';

/** In points; 0 is free. */
export const getDocumentDownloadPrice = (record: Pick<DocumentRecord, 'display_download_cost' | 'download_price'>): number =>
  [record.display_download_cost, record.download_price].find(
    (price): price is number => typeof price === 'number' && price >= 0,
  ) ?? DEFAULT_DOCUMENT_PRICE;

/** A document's page on the public web site. */
export const buildDocumentShareUrl = (id: string): string =>
  `${buildSettings.publicWebUrl || ENV.apiBaseUrl}${path`/document-share/${id}`}`;

export const documentsApi = {
  getDocumentCategories: () =>
    request.get<DocumentCategory[]>('/api/documents/categories'),
  getDocuments,
  getMyDocuments: (query: PageQuery) =>
    request.get<PageOf<DocumentRecord>>('/api/documents/my', { params: { ...query } }),
  getDocumentById: (id: string) =>
    request.get<DocumentRecord>(path`/api/documents/${id}`),
  getDocumentShareLink: (id: string) =>
    request.get<{ link?: string }>(path`/api/document-shares/${id}/link`),
  registerDocument: (body: NewDocument) => request.post('/api/documents', body),
  downloadDocument,
  getContributionLogs: (query: PageQuery) =>
    request.get<PageOf<ContributionLogEntry>>('/api/documents/contribution-logs', { params: { ...query } }),
  /** The newest first; older ones are asked for with the time of the last one that is there. */
  getComments: (id: string, query: { limit: number; before?: string | number }) =>
    request.get<DocumentComment[], CommentCounts>(path`/api/documents/${id}/comments`, { params: query }),
  createComment: (id: string, content: string) =>
    request.post<{ comment?: DocumentComment; comment_count?: number } | undefined>(
      path`/api/documents/${id}/comments`,
      { content },
      { encrypt: true },
    ),
  createReport: (id: string, reason: ReportReason, description: string) =>
    request.post(path`/api/documents/${id}/reports`, { reason, description }, { encrypt: true }),
};

/** A refusal comes back as the server sent it. */
async function getDocuments({
  current = 1,
  pageSize = 10,
  ...filters
}: DocumentQuery = {}): Promise<ApiResponse<PagedList<DocumentRecord>>> {
  const reply = await request.get<DocumentRecord[]>('/api/documents', { params: { current, pageSize, ...filters } });
  if (!reply.success || !reply.data) return reply as ApiResponse<never>;
  const { data, total = 0, pageSize: limit = pageSize, current: page = current } = reply;
  const list = Array.isArray(data) ? data : [];
  return { success: true, data: { list, total, page, limit, totalPages: Math.max(1, Math.ceil(total / limit)) } };
}

/** Asks for a file, which costs its price. The address in the answer holds for a short while, so it is never logged. */
async function downloadDocument(documentId: DocumentId) {
  const id = normalizeDocumentId(documentId);
  if (!isDocumentId(id)) {
    console.error('[documentsApi.downloadDocument] 无效的 documentId:', documentId);
    throw new Error('无效的文档 ID');
  }
  try {
    return await request.post<DownloadGrant | undefined, MissingPoints>(path`/api/documents/${id}/download`, {});
  } catch (error) {
    console.warn('[documentsApi.downloadDocument] 请求失败:', (error as Error).message);
    throw error;
  }
}
