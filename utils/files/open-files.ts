import { cacheFileAsync, getFileInfoAsync, type NativeFileInfo } from '@/modules/document-file-info';
import { fitName, splitName } from './file-name';
import { MIME_EXT_MAP } from './file-types';
import { copyFile, fileSize, fileType, folderIn } from './local-files';

/** A file that reached the app from outside. */
export interface OpenFileInfo {
  uri: string;
  name: string;
  /** 0 when nobody knows. */
  size: number;
  mimeType: string;
  /** In lower case, without a dot. */
  ext: string;
}

const LONGEST_NAME = 120;
const LONGEST_EXTENSION = 8;

const cacheFolder = () => folderIn('cache', 'open-files');

const lastPart = (path: string | undefined) => path?.split('/').filter(Boolean).at(-1);

/** The last part of an address, which for a file of another app may be no more than a number. */
export function fileNameFromUri(uri: string, fallbackName: string): string {
  // What follows a "?" or "#" is no name, but a name may hold them: there they are escaped, like a path within the last part.
  const name = lastPart(uri)?.split(/[?#]/)[0];
  return lastPart(decoded(name ?? '')) || fallbackName;
}

function decoded(uri: string): string | undefined {
  try {
    return decodeURIComponent(uri);
  } catch {
    return undefined;
  }
}

/** A name that no file system refuses, and that never leads to another folder. */
export function sanitizeFileName(name: string): string {
  const safe = name
    .replace(/^.*[/\\]/s, '')
    .replace(/[\r\n\0]/g, '')
    .replace(/[:*?"<>|]/g, '_')
    .trim()
    .slice(0, LONGEST_NAME);
  return /^\.*$/.test(safe) ? 'imported-file' : fitName(safe);
}

export function toOpenFileInfo(uri: string, fallbackName: string, native: NativeFileInfo = {}): OpenFileInfo {
  const name = native.name?.trim() || fileNameFromUri(uri, fallbackName);
  const mimeType = native.mimeType?.trim() ?? '';
  const ending = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : '';
  return {
    uri: native.uri || uri,
    name,
    size: Math.max(native.size || 0, 0),
    mimeType,
    ext:
      native.extension?.trim().toLowerCase() ||
      (ending.length <= LONGEST_EXTENSION && ending) ||
      MIME_EXT_MAP[mimeType] ||
      '',
  };
}

/** Describes a file where it lies. */
export async function resolveOpenFileInfo(uri: string, fallbackName: string): Promise<OpenFileInfo> {
  const file = toOpenFileInfo(uri, fallbackName, await getFileInfoAsync(uri).catch(() => undefined));
  return file.size ? file : { ...file, size: (await fileSize(uri).catch(() => 0)) ?? 0 };
}

/** Copies a file to where the app can go on reading it; one that lies there already stays as it is. */
export async function cacheOpenFileInfoAsync(uri: string, fallbackName: string): Promise<OpenFileInfo> {
  if (isCached(uri)) return requireNonEmptyFile(await resolveOpenFileInfo(uri, fallbackName));
  const native = await cacheFileAsync(uri, fallbackName);
  if (native?.uri) return requireNonEmptyFile(toOpenFileInfo(native.uri, fallbackName, native));
  return requireNonEmptyFile(await resolveOpenFileInfo(await copyFileToCacheAsync(uri, fallbackName), fallbackName));
}

export const cacheOpenFileAsync = async (uri: string, fallbackName: string): Promise<string> =>
  (await cacheOpenFileInfoAsync(uri, fallbackName)).uri;

/** An address can begin with the folder and still lead out of it. */
const isCached = (uri: string) =>
  uri.startsWith(cacheFolder()) && decoded(uri)?.split(/[/\\]/).includes('..') === false;

const copyFileToCacheAsync = async (uri: string, fallbackName: string) =>
  copyFile(uri, cacheFolder(), sanitizeFileName(await nameFor(uri, fallbackName)));

/** Where the address is no more than a number, what the other app calls the kind of its file gives the ending. */
async function nameFor(uri: string, fallbackName: string): Promise<string> {
  const name = fileNameFromUri(uri, fallbackName);
  if (splitName(name)[1]) return name;
  const ending = MIME_EXT_MAP[await fileType(uri).catch(() => '')];
  return ending ? `${splitName(fallbackName)[0]}.${ending}` : name;
}

function requireNonEmptyFile(file: OpenFileInfo): OpenFileInfo {
  if (file.size <= 0) throw new Error('Cached file content is empty or unreadable');
  return file;
}
