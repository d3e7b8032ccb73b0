import { Directory, File, FileMode, Paths, UploadType } from 'expo-file-system';
import { BEGINNING, requireFile, type DownloadOptions, type DownloadProgress } from './download-options';
import { splitName } from './file-name';

/** False in a browser, which keeps what it loads by itself. */
export const keepsFiles = true;

/** The address of a folder of the app's own, with "/" at its end. The phone may empty the cache. */
export const folderIn = (base: 'cache' | 'document', ...path: string[]): string =>
  new Directory(Paths[base], ...path).uri;

/** The package leaves some signs of a name as they are, "[" for instance, and the phone takes no address that holds them. */
export const fileIn = (folder: string, name: string) => new File(folder + encodeURIComponent(name));

/** In bytes; nothing when there is no such file. */
export async function fileSize(uri: string): Promise<number | undefined> {
  const file = new File(uri);
  return file.exists ? file.size : undefined;
}

/** "application/pdf"; empty when nobody can tell. */
export const fileType = async (uri: string): Promise<string> => new File(uri).type;

/** Of all that lies in it, in bytes. A folder in which something can't be read counts as empty. */
export function folderSize(folder: string): number {
  const directory = new Directory(folder);
  if (!directory.exists) return 0;
  try {
    const sizes = directory.list().map((found) => (found instanceof Directory ? folderSize(found.uri) : found.size));
    return sizes.reduce((sum, size) => sum + (size || 0), 0);
  } catch (error) {
    console.warn('计算目录大小失败:', error);
    return 0;
  }
}

export const readBytes = (uri: string): Promise<Uint8Array> => new File(uri).bytes();

/** The whole file for a request that takes nothing but text. */
export const readBase64 = (uri: string): Promise<string> => new File(uri).base64();

/** Copies a file, also one of another app, and answers with the address of the copy. */
export const copyFile = (uri: string, folder: string, name: string): Promise<string> =>
  putInPlace(folder, name, (part) => new File(uri).copy(part));

/** Whether a file may go on after so many bytes. A quarter of the free room stays: a full phone can't save anything. */
export const hasRoom = (loaded: number): boolean => loaded <= 3 * Paths.availableDiskSpace;

/** A browser takes an address with a blank or a "|" in it, and the package refuses it. What is escaped already stays so. */
const escaped = (url: string) => encodeURI(url).replace(/%25(?=[\da-f]{2})/gi, '%');

/** Answers with the address on the phone. Any status outside 200 to 299, an empty file and a web page are failures. */
export const downloadFile = (
  url: string,
  folder: string,
  name: string,
  options: DownloadOptions = {},
): Promise<string> =>
  putInPlace(folder, name, async (part) => {
    const line = new AbortController();
    const onProgress = (progress: DownloadProgress) => {
      if (!hasRoom(progress.bytesWritten)) line.abort();
      options.onProgress?.(progress);
    };
    await File.downloadFileAsync(escaped(url), part, { onProgress, signal: line.signal });
    requireFile(part.size, readBeginning(part), options);
  });

function readBeginning(file: File): Uint8Array {
  const handle = file.open(FileMode.ReadOnly);
  try {
    return handle.readBytes(BEGINNING);
  } finally {
    handle.close();
  }
}

/** Answers with the address of the new file; one of the same name makes way. */
export const writeText = (text: string, folder: string, name: string): Promise<string> =>
  putInPlace(folder, name, async (part) => part.write(text));

export const writeBytes = (bytes: Uint8Array, folder: string, name: string): Promise<string> =>
  putInPlace(folder, name, async (part) => part.write(bytes));

/** The name itself, or "name (1).pdf" where a file has it already: another one than that of this size, in bytes. */
export async function freeName(folder: string, name: string, size?: number): Promise<string> {
  const [stem, ending] = splitName(name);
  const isTaken = (file: File) => file.exists && file.size !== size;
  let free = name;
  for (let number = 1; isTaken(fileIn(folder, free)); number++) free = `${stem} (${number})${ending}`;
  return free;
}

/**
 * A file gets its name only once it is whole, so that half a file is never taken for it. Until then it lies in the cache:
 * what is left there when the app is closed meanwhile, the phone clears away.
 */
async function putInPlace(folder: string, name: string, write: (part: File) => Promise<unknown>): Promise<string> {
  new Directory(folder).create({ intermediates: true, idempotent: true });
  const whole = fileIn(folder, name);
  const part = new File(Paths.cache, `${Date.now()}-${Math.random().toString(36).slice(2)}.part`);
  try {
    await write(part);
    await part.move(whole, { overwrite: true });
    return whole.uri;
  } catch (error) {
    if (part.exists) part.delete();
    throw error;
  }
}

export function deleteFile(uri: string): void {
  const file = new File(uri);
  if (file.exists) file.delete();
}

export function deleteFolder(folder: string): void {
  const directory = new Directory(folder);
  if (directory.exists) directory.delete();
}

/** Puts a file at an address of the web, its bytes read as they are sent. */
export const putFile = (uri: string, url: string, headers: Record<string, string>) =>
  new File(uri).upload(url, { httpMethod: 'PUT', uploadType: UploadType.BINARY_CONTENT, headers });
