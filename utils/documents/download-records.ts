import { currentStudent } from '@/utils/http/session';
import { stored } from '@/utils/storage/stored';
import { isLocalFileGone } from './local-documents';

/** A document that was downloaded to this phone. */
export interface DownloadRecord {
  documentId: string;
  documentTitle: string;
  /** The name that the file was saved for. */
  fileName: string;
  /** In bytes. */
  fileSize: number;
  /** "2025-09-01T08:05:00.000Z" */
  downloadTime: string;
  localUri: string;
  /** Whoever uses the phone next finds nothing of it. Unknown from older versions. */
  student?: string;
}

type DownloadRecords = Record<string, DownloadRecord>;

/** Answers with `otherwise` when the store can't be reached; nothing is written then. */
async function attempt<Answer>(work: () => Promise<Answer>, otherwise: Answer): Promise<Answer> {
  try {
    return await work();
  } catch (error) {
    console.error('[DownloadManager]', error);
    return otherwise;
  }
}

/** The student's own, by document. */
export const getAllDownloadRecords = (): Promise<DownloadRecords> =>
  attempt(async () => {
    const [records, student] = await Promise.all([stored.downloadRecords.get(), currentStudent()]);
    return Object.fromEntries(Object.entries(records ?? {}).filter(([, record]) => (record.student ?? student) === student));
  }, {});

/** A record whose file is gone goes too. */
export async function getDownloadRecord(documentId: string): Promise<DownloadRecord | null> {
  const records = await getAllDownloadRecords();
  const record = Object.hasOwn(records, documentId) ? records[documentId] : null;
  if (!record?.localUri || !(await isLocalFileGone(record.localUri))) return record;
  await removeDownloadRecord(documentId);
  return null;
}

export const isDocumentDownloaded = async (documentId: string): Promise<boolean> =>
  (await getDownloadRecord(documentId)) !== null;

/** A document has one record: a new download takes the place of the old one. */
export const saveDownloadRecord = (record: Required<Omit<DownloadRecord, 'downloadTime'>>): Promise<boolean> =>
  attempt(async () => {
    const downloadTime = new Date().toISOString();
    await stored.downloadRecords.update((all) => ({ ...all, [record.documentId]: { ...record, downloadTime } }));
    return true;
  }, false);

export const removeDownloadRecord = (documentId: string): Promise<boolean> =>
  attempt(async () => {
    if (documentId in (await getAllDownloadRecords())) {
      await stored.downloadRecords.update((all) => {
        const { [documentId]: _, ...rest } = all ?? {};
        return rest;
      });
    }
    return true;
  }, false);

export const clearAllDownloadRecords = (): Promise<boolean> =>
  attempt(async () => {
    await stored.downloadRecords.remove();
    return true;
  }, false);

/** The latest download first. */
export const getDownloadRecordsList = async (): Promise<DownloadRecord[]> =>
  Object.values(await getAllDownloadRecords()).sort((a, b) => Date.parse(b.downloadTime) - Date.parse(a.downloadTime));

export async function getDownloadStats() {
  const records = await getDownloadRecordsList();
  const totalSize = records.reduce((sum, { fileSize }) => sum + (fileSize || 0), 0);
  if (!records.length) return { totalCount: 0, totalSize };
  return {
    totalCount: records.length,
    totalSize,
    oldestDownload: records.at(-1)!.downloadTime,
    latestDownload: records[0].downloadTime,
  };
}
