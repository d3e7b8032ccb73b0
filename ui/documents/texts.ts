import type { DocumentRecord } from '@/api/documents';
import { resolveRemoteText } from '@/i18n/remote-text';

export const titleOf = (document: DocumentRecord, language: string): string =>
  resolveRemoteText(document.title_i18n, language, document.title);

export const descriptionOf = (document: DocumentRecord, language: string): string =>
  resolveRemoteText(document.description_i18n, language, document.description ?? '');

/** "PDF" */
export const kindOf = ({ ext }: DocumentRecord): string => ext?.toUpperCase() || '-';

export const downloadsOf = (document: DocumentRecord): number =>
  document.display_download_count ?? document.download_count ?? 0;
