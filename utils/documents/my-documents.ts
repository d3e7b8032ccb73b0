import { normalizeDocumentId, type ContributionLogEntry, type DocumentRecord, type PagedList, type PageOf } from '@/api/documents';
import type { LanguageCode } from '@/i18n/languages';
import type { TextKey } from '@/i18n/texts';
import { formatDate } from '@/i18n/writing';
import type { ApiResponse } from '@/utils/http/request';

/** The server sends a page as a list with its figures beside it, or as a record that holds all of it. */
function toPage<Item>(reply: ApiResponse<PageOf<Item> | undefined>): PagedList<Item> | undefined {
  const { success, data } = reply;
  if (!success || !data) return undefined;
  if (Array.isArray(data)) {
    const { total = data.length, current: page = 1, pageSize: limit = 20 } = reply;
    return { list: data, total, page, limit, totalPages: Math.max(1, Math.ceil(total / limit)) };
  }
  if (!Array.isArray(data.list)) return undefined;
  const { list, total = 0, page = data.current ?? 1, limit = data.pageSize ?? 20, totalPages = 1 } = data;
  return { list, total, page, limit, totalPages };
}

export const normalizeMyDocumentsRes = toPage<DocumentRecord>;
export const normalizeContributionLogsRes = toPage<ContributionLogEntry>;

/** A change of points as it is shown. */
export interface ContributionLine {
  _id: string;
  /** 0 for a kind that the app doesn't know. */
  type: number;
  amount: number;
  description: string;
  create_time: string;
}

const TYPES: Record<string, number> = { upload_reward: 1, download_spend: 2, audit_pass: 3, audit_reject: 4 };

const wholeNumber = (value: unknown) => Number.parseInt(String(value ?? 0), 10) || 0;

export function toContributionLine(entry: ContributionLogEntry): ContributionLine {
  const related = entry.related_id ?? entry.relatedId;
  const title = typeof related === 'object' && related !== null ? related.title || related.file_name : undefined;
  const { type, amount } = entry;
  return {
    _id: normalizeDocumentId(entry._id ?? entry.id),
    type: typeof type === 'number' ? type : Object.hasOwn(TYPES, type ?? '') ? TYPES[type!] : 0,
    amount: typeof amount === 'number' && !Number.isNaN(amount) ? amount : wholeNumber(amount),
    description: String(title || (entry.description ?? entry.desc ?? '')).trim(),
    create_time: String(entry.create_time ?? entry.createTime ?? ''),
  };
}

/** What a change of points was for. */
export const CONTRIBUTION_TYPES: Partial<Record<number, TextKey>> = {
  1: 'documents.contributionTypeUpload',
  2: 'documents.contributionTypeDownload',
  3: 'documents.contributionTypeAuditPass',
  4: 'documents.contributionTypeAuditReject',
};

/** "2025/9/1 08:05" in Chinese, "01/09/2025 08:05" in French. */
export function formatLocalTime(time: string, language: LanguageCode): string {
  const date = new Date(time);
  return time && !Number.isNaN(date.getTime()) ? formatDate(date, language, 'moment') : '-';
}
