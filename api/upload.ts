import { translate } from '@/i18n/lookup';
import { deleteFile, putFile } from '@/utils/files/local-files';
import { fileNameFromUri } from '@/utils/files/open-files';
import { redraw } from '@/utils/files/redraw';
import { getRequestErrorMessage, request } from '@/utils/http/request';
import { noReply, RequestError, serverWords } from '@/utils/http/request-error';
import { beginForAccount } from '@/utils/http/session';
import { buildSettings } from '@/utils/shell/build-settings';

export type UploadType = 'background' | 'avatar' | 'attachment' | 'community' | 'document';

/** The server's permission to write one file into the object store. */
export interface UploadPutSign {
  authorization: string;
  cosHost: string;
  cosKey: string;
  /** Where the file can be read afterwards. */
  fileUrl: string;
  sessionToken?: string;
}

type FailedUpload = { success: false; message: string; error: unknown };
export type UploadResult = { success: true; url: string } | FailedUpload;

export const uploadApi = {
  getPutSign: (type: UploadType = 'background', ext: string) =>
    request.get<UploadPutSign>('/api/upload/put-sign', { params: { type, ext } }),
  uploadFileDirectly,
  getExtensionFromMimeType,
};

/** Uploads a file of this phone and answers with its public address. Never fails. */
export async function uploadFileDirectly(
  uri: string,
  type: UploadType = 'background',
  ext?: string,
  ensureSameAccount = beginForAccount(),
): Promise<UploadResult> {
  let drawn: string | undefined;
  try {
    const extension = ext?.toLowerCase() || getFileExtension({ uri });
    // A camera also writes into a photo where it was taken. Whoever sees it in the app gets the picture alone.
    if (/^jpe?g$/.test(extension)) drawn = (await redraw(uri)).uri;
    ensureSameAccount();
    const reply = await uploadApi.getPutSign(type, extension);
    if (!reply.success || !reply.data?.fileUrl) {
      throw new RequestError(serverWords(reply) ?? translate('errors.uploadNotStarted'), { data: reply });
    }
    const { status, body } = await putSignedFile(drawn ?? uri, reply.data);
    if (status < 200 || status >= 300) {
      throw new Error(translate('errors.uploadRefused', { status, reason: body.slice(0, 200) }));
    }
    ensureSameAccount();
    return { success: true, url: reply.data.fileUrl };
  } catch (error) {
    console.error('A file could not be uploaded:', error);
    return { success: false, message: getRequestErrorMessage(error, translate('feedback.uploadFailed')), error };
  } finally {
    if (drawn) discard(drawn);
  }
}

function discard(file: string) {
  try {
    deleteFile(file);
  } catch (error) {
    console.warn('The copy of a photo is still on the phone:', error);
  }
}

/** Uploads what was picked, one after another. A file that fails doesn't stop the next. */
export async function uploadPickedFiles<File extends PickedFile>(
  files: File[],
  type: UploadType,
  onResult?: (result: UploadResult, file: File) => void,
): Promise<UploadResult[]> {
  const ensureSameAccount = beginForAccount();
  const results: UploadResult[] = [];
  for (const file of files) {
    // The name is that of the original; what the picker made of it may be of another kind.
    const extension = getFileExtension({ uri: file.uri, mimeType: file.mimeType });
    const result = await uploadFileDirectly(file.uri, type, extension, ensureSameAccount);
    results.push(result);
    onResult?.(result, file);
  }
  return results;
}

export async function putSignedFile(uri: string, { cosHost, cosKey, authorization, sessionToken }: UploadPutSign) {
  const key = encodeURIComponent(cosKey).replaceAll('%2F', '/');
  const answer = await putFile(uri, `${buildSettings.storageScheme}://${cosHost}/${key}`, {
    Authorization: authorization,
    ...(sessionToken && { 'x-cos-security-token': sessionToken }),
  });
  // The sign-in page of a café's network: the store itself has nothing to say about a file that it took.
  if (answer.status < 300 && /<html[\s>]/i.test(answer.body)) throw noReply();
  return answer;
}

const EXTENSIONS: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/jpg': 'jpg',
  'image/png': 'png',
  'image/gif': 'gif',
  'image/webp': 'webp',
  'application/pdf': 'pdf',
  'video/mp4': 'mp4',
  'video/quicktime': 'mov',
  'video/x-msvideo': 'avi',
  'video/webm': 'webm',
};

function getExtensionFromMimeType(mimeType: string): string {
  return EXTENSIONS[mimeType.toLowerCase()] ?? 'jpg';
}

/** A file as the phone's pickers describe it. */
export interface PickedFile {
  uri: string;
  fileName?: string | null;
  mimeType?: string | null;
}

/** From the file's name, or from its kind when the name tells nothing. */
export function getFileExtension({ uri, fileName, mimeType }: PickedFile, otherwise = 'jpg'): string {
  const name = fileName || fileNameFromUri(uri, '');
  const [, extension] = /\.([a-z0-9]{1,5})$/i.exec(name) ?? [];
  return extension?.toLowerCase() ?? EXTENSIONS[mimeType?.toLowerCase() ?? ''] ?? otherwise;
}

/** A background that the student has picked, and that is uploaded once they save. */
export interface PendingBackgroundMedia {
  uri: string;
  extension: string;
  mediaType: 'image' | 'video';
}

export const createPendingBackgroundMedia = (
  asset: PickedFile,
  mediaType: PendingBackgroundMedia['mediaType'],
): PendingBackgroundMedia => ({
  uri: asset.uri,
  extension: getFileExtension(asset, mediaType === 'video' ? 'mp4' : 'jpg'),
  mediaType,
});

export async function uploadPendingBackgroundMedia({ uri, extension }: PendingBackgroundMedia): Promise<string> {
  const result = await uploadFileDirectly(uri, 'background', extension);
  if (result.success) return result.url;
  throw uploadError(result);
}

/** For `tellFailure`: what the store has to say of a file is nothing for a student. */
export const uploadError = ({ error }: FailedUpload) =>
  error instanceof RequestError ? error : new Error(translate('documentUpload.uploadFailed'));
