import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';

export type AgreementType =
  | 'user_agreement'
  | 'privacy'
  | 'personal_information_collection_list'
  | 'third_party_sharing_list';

export interface AgreementRecord {
  title?: string;
  version?: string;
  /** The day from which it holds, "2025-03-01". */
  effective_date?: string;
  /** A piece of HTML. */
  content?: string;
}

export const agreementsApi = {
  getLatestByType: (type: string) =>
    request.get<AgreementRecord>(path`/api/agreements/type/${type}`),
  getAllPublished: () => request.get<AgreementRecord[]>('/api/agreements/published'),
};
