import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { fitName, splitName } from '@/utils/files/file-name';
import { MIME_EXT_MAP } from '@/utils/files/file-types';
import { beginning } from '@/utils/shell/beginning';
import { extensionOf } from './display';
import { addressOf, documentsFolder, fetchInto, handOver, remove, removeAll, sizeOf, sizeOfAll } from './document-files';

export interface FileType {
  mimeType: string;
  /** The same for systems that name kinds of files in their own way. */
  UTI: string;
}

export interface DocumentProgress {
  totalBytesWritten: number;
  /** 0 or less when the server doesn't say. */
  totalBytesExpectedToWrite: number;
  /** From 0 to 1; 0 while the whole isn't known. */
  progress: number;
}

export type DocumentDownload = { success: true; localUri: string; fileName: string } | { success: false; error: string };

const TYPE_IDENTIFIERS: Record<string, string> = {
  pdf: 'com.adobe.pdf',
  doc: 'com.microsoft.word.doc',
  docx: 'org.openxmlformats.wordprocessingml.document',
  xls: 'com.microsoft.excel.xls',
  xlsx: 'org.openxmlformats.spreadsheetml.sheet',
  ppt: 'com.microsoft.powerpoint.ppt',
  pptx: 'org.openxmlformats.presentationml.presentation',
  zip: 'public.zip-archive',
  rar: 'com.rarlab.rar-archive',
};

/** A name without a dot counts as an extension. */
const kindOf = (name: string) => extensionOf(name) || name.toLowerCase();

export const getUTIForFile = (name: string): string => TYPE_IDENTIFIERS[kindOf(name)] ?? 'public.data';

export function getMimeTypeForFile(name: string): string {
  const kind = kindOf(name);
  const [mimeType] = (kind in TYPE_IDENTIFIERS && Object.entries(MIME_EXT_MAP).find(([, ext]) => ext === kind)) || [];
  return mimeType ?? 'application/octet-stream';
}

const LONGEST_NAME = 200;

/** A name that every file system takes. */
export function safeFileName(name: string): string {
  const safe = name.replace(/[<>:"/\\|?*\0]/g, '_').replace(/\s+/g, '_');
  return fitName(beginning(safe, LONGEST_NAME));
}

function withTime(name: string): string {
  const [stem, ending] = splitName(name);
  return `${stem}_${Date.now()}${ending}`;
}

async function findFreeName(fileName: string): Promise<string> {
  const name = safeFileName(fileName);
  return (await checkLocalFileExists(addressOf(name))) ? withTime(name) : name;
}

/** Names of files on their way: of two documents called alike, the second may come before the first is there. */
const claimed = new Set<string>();

async function claimName(fileName: string): Promise<string> {
  const free = await findFreeName(fileName);
  const name = claimed.has(free) ? withTime(free) : free;
  claimed.add(name);
  return name;
}

/** The folder of all downloaded documents, with "/" at its end. */
export const getDocumentsDirectory = documentsFolder;

/** Where a new download of this name goes. */
export const getLocalFilePath = async (_documentId: string, fileName: string): Promise<string> =>
  addressOf(await findFreeName(fileName));

/** Answers with `otherwise` when the files can't be reached. */
async function attempt<Answer>(work: () => Promise<Answer>, otherwise: Answer): Promise<Answer> {
  try {
    return await work();
  } catch (error) {
    console.error('[NativeDownload]', error);
    return otherwise;
  }
}

export const checkLocalFileExists = async (uri?: string): Promise<boolean> =>
  !!uri && attempt(async () => (await sizeOf(uri)) !== undefined, false);

/** True only when the file is surely missing: one that can't be reached just now may be there. */
export const isLocalFileGone = (uri: string): Promise<boolean> =>
  attempt(async () => (await sizeOf(uri)) === undefined, false);

export const getFileInfo = (uri: string): Promise<{ exists: boolean; size?: number } | null> =>
  attempt(async () => {
    const size = await sizeOf(uri);
    return { exists: size !== undefined, size };
  }, null);

/** False when there was none. */
export const deleteLocalFile = (uri: string): Promise<boolean> => attempt(() => remove(uri), false);

/** In bytes. */
export const getTotalDownloadedSize = (): Promise<number> => attempt(sizeOfAll, 0);

/** What the student has downloaded stays in their list until it is next shown. */
export const clearAllDownloads = (): Promise<boolean> =>
  attempt(async () => {
    await removeAll();
    return true;
  }, false);

/** Never fails: the answer says what went wrong. Nothing half stays behind. */
export async function downloadFile(
  url: string,
  documentId: string,
  fileName: string,
  onProgress?: (progress: DocumentProgress) => void,
  size?: number,
): Promise<DocumentDownload> {
  const name = await claimName(fileName);
  try {
    const localUri = await fetchInto(name, url, {
      size,
      onProgress: ({ bytesWritten, totalBytes }) =>
        onProgress?.({
          totalBytesWritten: bytesWritten,
          totalBytesExpectedToWrite: totalBytes,
          progress: totalBytes > 0 ? bytesWritten / totalBytes : 0,
        }),
    });
    return { success: true, localUri, fileName };
  } catch (error) {
    // The address opens the file for whoever has it, and a failure may repeat it.
    const reason = (error as Error).message?.replaceAll(url, '…');
    console.error('[NativeDownload]', documentId, reason);
    return { success: false, error: translate('documents.downloadFailed') };
  } finally {
    claimed.delete(name);
  }
}

let isOpening = false;

/** Offers a file to other apps; says what is wrong when that isn't possible. */
export async function openLocalFile(localUri: string, fileName = ''): Promise<boolean> {
  // The second of two quick taps finds the first one's choice of apps.
  if (isOpening) return true;
  isOpening = true;
  try {
    if (!(await checkLocalFileExists(localUri))) {
      toastError(translate('documents.fileNotFound'));
      return false;
    }
    const type = { mimeType: getMimeTypeForFile(fileName), UTI: getUTIForFile(fileName) };
    const isShown = await handOver(localUri, fileName || translate('documents.openFile'), type);
    if (!isShown) toastError(translate('documents.fileOpenUnsupported'));
    return isShown;
  } catch (error) {
    const message = (error as Error).message || translate('common.unknown');
    toastError(translate('documents.fileOpenFailed', { message }));
    return false;
  } finally {
    isOpening = false;
  }
}
