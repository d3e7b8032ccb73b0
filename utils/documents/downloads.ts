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
import { accountNumber, currentStudent, useAccountNumber } from '@/utils/http/session';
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

/** By place. It belongs to the app, not to a page: one that is opened again shows the download under way. */
const files = createStore<Record<string, DocumentFile>>({});

/** What one student has of a document, the next one on this phone hasn't. */
const placeOf = (documentId: string, account = accountNumber()) => `${account} ${documentId}`;

/** Nothing until the phone has been asked with `findFile`. */
export function useFile(documentId: string): DocumentFile | undefined {
  const place = placeOf(documentId, useAccountNumber());
  return files.useValue((all) => all[place]);
}

const isBusy = (place: string) => ['question', 'way'].includes(files.get()[place]?.at);

export async function findFile(documentId: string) {
  const place = placeOf(documentId);
  const record = await getDownloadRecord(documentId);
  if (isBusy(place)) return;
  files.set({ [place]: record?.localUri ? { at: 'phone', localUri: record.localUri } : { at: 'server' } });
}

/** One download at a time for each document, marked from the tap on: nothing is paid for twice. */
export async function download(document: DocumentRecord) {
  const id = normalizeDocumentId(document._id);
  if (!isDocumentId(id)) return toastError(translate('documents.downloadFailed'));
  const place = placeOf(id);
  if (isBusy(place)) return;
  files.set({ [place]: { at: 'question' } });

  // Whoever has signed in since then neither hears of it nor pays.
  const isOver = () => placeOf(id) !== place;
  let file: { localUri: string; fileName: string } | undefined;
  try {
    if ((await ensureSignedIn()) && (await agreesToPay(document)) && !isOver()) {
      files.set({ [place]: { at: 'way', percent: 0 } });
      file = await fetchFile(id, place, document);
    }
  } catch (error) {
    if (!isOver()) tellWhy(error);
  }
  files.set({ [place]: file ? { at: 'phone', localUri: file.localUri } : { at: 'server' } });
  if (!file || isOver()) return;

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

async function fetchFile(id: string, place: string, { title, file_name, file_size }: DocumentRecord) {
  const student = await currentStudent();
  const { data } = await saved(documentsApi.downloadDocument(id));
  if (!data?.download_url) throw new Error(translate('documents.downloadFailed'));
  const name = getBrandedDocumentFileName(data.file_name || file_name);
  const showProgress = ({ progress }: DocumentProgress) => showPercent(place, Math.round(progress * 100));
  const result = await downloadFile(data.download_url, id, name, showProgress, file_size);
  if (!result.success) throw new Error(result.error);
  const { localUri, fileName } = result;
  await saveDownloadRecord({ documentId: id, documentTitle: title, fileName, fileSize: file_size, localUri, student });
  return { localUri, fileName };
}

/** A file arrives in thousands of pieces; the page is drawn a hundred times at most. */
function showPercent(place: string, percent: number) {
  const file = files.get()[place];
  if (file?.at === 'way' && file.percent !== percent) files.set({ [place]: { at: 'way', percent } });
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
  files.set({ [placeOf(id)]: { at: 'server' } });
}
