import {
  documentsApi,
  getDocumentDownloadPrice,
  isDocumentId,
  normalizeDocumentId,
  type DocumentRecord,
  type MissingPoints,
} from '@/api/documents';
import { translate } from '@/i18n/lookup';
import { ensureSignedIn } from '@/utils/account/access';
import { Alert, confirm, toastError } from '@/utils/dialogs';
import type { RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { createStore } from '@/utils/shell/store';
import { tellFailure } from '@/utils/shell/tell-failure';
import { getBrandedDocumentFileName } from './display';
import { getDownloadRecord, removeDownloadRecord, saveDownloadRecord } from './download-records';
import { downloadFile, isLocalFileGone, openLocalFile, type DocumentProgress } from './local-documents';

/** Where a document's file is. */
export type DocumentFile =
  | { at: 'server' }
  /** The student is being asked whether to pay. */
  | { at: 'question' }
  | { at: 'way'; percent: number }
  | { at: 'phone'; localUri: string };

/** By document. It belongs to the app, not to a page: one that is opened again shows the download under way. */
const files = createStore<Record<string, DocumentFile>>({});

/** Nothing until the phone has been asked with `findFile`. */
export const useFile = (documentId: string): DocumentFile | undefined => files.useValue((all) => all[documentId]);

const isBusy = (documentId: string) => ['question', 'way'].includes(files.get()[documentId]?.at);

export async function findFile(documentId: string) {
  const record = await getDownloadRecord(documentId);
  if (isBusy(documentId)) return;
  files.set({ [documentId]: record?.localUri ? { at: 'phone', localUri: record.localUri } : { at: 'server' } });
}

/** One download at a time for each document, marked from the tap on: nothing is paid for twice. */
export async function download(document: DocumentRecord) {
  const id = normalizeDocumentId(document._id);
  if (!isDocumentId(id)) return toastError(translate('documents.downloadFailed'));
  if (isBusy(id)) return;
  files.set({ [id]: { at: 'question' } });

  let file: { localUri: string; fileName: string } | undefined;
  try {
    if ((await ensureSignedIn()) && (await agreesToPay(document))) {
      files.set({ [id]: { at: 'way', percent: 0 } });
      file = await fetchFile(id, document);
    }
  } catch (error) {
    tellWhy(error);
  }
  files.set({ [id]: file ? { at: 'phone', localUri: file.localUri } : { at: 'server' } });
  if (!file) return;

  const opensNow = await confirm({
    title: translate('documents.downloadSuccess'),
    message: translate('documents.downloadCompleteMessage'),
    confirmText: translate('documents.openFile'),
  });
  if (opensNow) await openLocalFile(file.localUri, file.fileName);
}

async function agreesToPay(document: DocumentRecord): Promise<boolean> {
  const points = getDocumentDownloadPrice(document);
  if (points === 0) return true;
  return confirm({
    title: translate('documents.confirmDownload'),
    message: translate('documents.confirmDownloadMessage', { points }),
  });
}

async function fetchFile(id: string, { title, file_name, file_size }: DocumentRecord) {
  const { data } = await saved(documentsApi.downloadDocument(id));
  if (!data?.download_url) throw new Error(translate('documents.downloadFailed'));
  const name = getBrandedDocumentFileName(data.file_name || file_name);
  const showProgress = ({ progress }: DocumentProgress) => showPercent(id, Math.round(progress * 100));
  const result = await downloadFile(data.download_url, id, name, showProgress, file_size);
  if (!result.success) throw new Error(result.error);
  const { localUri, fileName } = result;
  await saveDownloadRecord({ documentId: id, documentTitle: title, fileName, fileSize: file_size, localUri });
  return { localUri, fileName };
}

/** A file arrives in thousands of pieces; the page is drawn a hundred times at most. */
function showPercent(id: string, percent: number) {
  const file = files.get()[id];
  if (file?.at === 'way' && file.percent !== percent) files.set({ [id]: { at: 'way', percent } });
}

function tellWhy(error: unknown) {
  const { code, current_points, required_points } = ((error as RequestError).response?.data ?? {}) as MissingPoints;
  if (code !== 'INSUFFICIENT_CONTRIBUTION' || (current_points ?? required_points) == null) {
    return tellFailure(error, translate('documents.downloadFailed'));
  }
  const points = translate('documents.insufficientPointsDetail', {
    current: current_points ?? 0,
    required: required_points ?? 0,
  });
  Alert.alert(translate('documents.insufficientPoints'), `${points}\n\n${translate('documents.getPointsWays')}`);
}

/** Opens a downloaded document. When its file is surely missing, it can be downloaded again. */
export async function openDocument(document: DocumentRecord, localUri: string) {
  if (await openLocalFile(localUri, getBrandedDocumentFileName(document.file_name))) return;
  if (!(await isLocalFileGone(localUri))) return;
  const id = normalizeDocumentId(document._id);
  await removeDownloadRecord(id);
  files.set({ [id]: { at: 'server' } });
}
