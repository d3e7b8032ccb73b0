import { CryptoDigestAlgorithm, digest } from 'expo-crypto';
import { getDocumentAsync } from 'expo-document-picker';
import { documentsApi, normalizeDocumentId, type NewDocument } from '@/api/documents';
import { putSignedFile, uploadApi } from '@/api/upload';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { DOCUMENT_UPLOAD_EXTENSIONS, MIME_EXT_MAP } from '@/utils/files/file-types';
import { fileSize, readBytes } from '@/utils/files/local-files';
import type { OpenFileInfo } from '@/utils/files/open-files';
import type { Once } from '@/utils/http/lost-answer';
import { getRequestErrorMessage, noReply } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { beginForAccount, isSignedOut } from '@/utils/http/session';
import { beginning } from '@/utils/shell/beginning';
import { createStore } from '@/utils/shell/store';
import { extensionOf } from './display';
import { normalizeMyDocumentsRes } from './my-documents';

const MOST_BYTES = 50 * 1024 * 1024;
export const MOST_TEXT = '50MB';

const PICKED_TYPES = Object.keys(MIME_EXT_MAP).filter((type) => DOCUMENT_UPLOAD_EXTENSIONS.includes(MIME_EXT_MAP[type]));

/** Why a file can't be uploaded; nothing when it can. */
export function refusalOf({ ext, size }: Pick<OpenFileInfo, 'ext' | 'size'>): string | undefined {
  if (!DOCUMENT_UPLOAD_EXTENSIONS.includes(ext)) {
    return translate('documentUpload.unsupportedType', { types: DOCUMENT_UPLOAD_EXTENSIONS.join(', ') });
  }
  if (size === 0) return translate('documentUpload.hashFailed');
  return size > MOST_BYTES ? translate('documentUpload.fileTooLarge', { max: MOST_TEXT }) : undefined;
}

/** A name that has an ending is judged by it alone. */
export const extensionOfPicked = (name: string, mimeType = ''): string => extensionOf(name) || MIME_EXT_MAP[mimeType] || '';

/** Lets the student choose a file; nothing when they leave it at that. */
export async function pickDocument(): Promise<OpenFileInfo | undefined> {
  const { assets } = await getDocumentAsync({ type: PICKED_TYPES, copyToCacheDirectory: true });
  const picked = assets?.[0];
  if (!picked) return undefined;
  const { uri, name = '', mimeType = '' } = picked;
  const size = picked.size || ((await fileSize(uri).catch(() => 0)) ?? 0);
  return { uri, name, size, mimeType, ext: extensionOfPicked(name, mimeType) };
}

export const LONGEST_TITLE = 100;

/** What a file's name suggests as a title. */
export const titleFromName = (name: string): string => beginning(name.replace(/\.[^.]*$/, ''), LONGEST_TITLE);

/** The digest of a file's bytes, in lower-case hexadecimal digits. */
export async function computeFileSha256(uri: string): Promise<string> {
  const bytes = new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, (await readBytes(uri)) as Uint8Array<ArrayBuffer>));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

const handedIn = createStore({ count: 0 });

/** Another number after each document: the list of the student's own has one more. */
export const useHandedIn = (): number => handedIn.useValue(({ count }) => count);

export type UploadForm = Pick<NewDocument, 'title' | 'description' | 'category' | 'is_general' | 'school_id'>;

/** What is said of a step for whose failure the server gives no reason. */
const orSay =
  (text: TextKey) =>
  (error: unknown): never => {
    throw isSignedOut(error) ? error : new Error(getRequestErrorMessage(error, translate(text)));
  };

const getNewestOwn = async () => normalizeMyDocumentsRes(await saved(documentsApi.getMyDocuments({ current: 1, pageSize: 20 })))?.list ?? [];

/** Hands a document in for its review. `show` names each step before it begins, and answers once that is painted. */
export async function uploadDocument(file: OpenFileInfo, form: UploadForm, once: Once, show: (step: TextKey) => Promise<void>) {
  const ensureSameAccount = beginForAccount();
  await show('documentUpload.stepComputingHash');
  const file_hash = await computeFileSha256(file.uri).catch(() => {
    throw new Error(translate('documentUpload.hashFailed'));
  });

  await show('documentUpload.stepGetSign');
  ensureSameAccount();
  const { data: sign } = await saved(uploadApi.getPutSign('document', file.ext)).catch(orSay('documentUpload.getSignFailed'));
  if (!sign) throw new Error(translate('documentUpload.getSignFailed'));

  await show('documentUpload.stepUploading');
  const { status, body } = await putSignedFile(file.uri, sign).catch(() => {
    throw noReply();
  });
  if (status < 200 || status > 299) {
    console.error('COS 上传失败:', status, body.slice(0, 200));
    throw new Error(`${translate('documentUpload.uploadFailed')} (${status})`);
  }

  await show('documentUpload.stepRegistering');
  ensureSameAccount();
  const { name: file_name, size: file_size, ext } = file;
  const details = { ...form, cos_key: sign.cosKey, file_name, file_size, ext, file_hash };
  await once({
    write: () => documentsApi.registerDocument(details),
    list: getNewestOwn,
    idOf: (one) => normalizeDocumentId(one._id),
    isIt: (one) => one.title === form.title && one.file_name === file_name && one.file_size === file_size,
  }).catch(orSay('documentUpload.registerFailed'));
  handedIn.set({ count: handedIn.get().count + 1 });
}
