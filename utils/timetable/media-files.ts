import { Directory, File, Paths } from 'expo-file-system';

/** Table ids come from the server; none of them may lead out of the folder. */
const folderOf = (tableId: string) => new Directory(Paths.cache, 'background-media', tableId.replace(/[^\w-]/g, '_'));

export function localFileExists(uri: string): boolean {
  try {
    return new File(uri).exists;
  } catch {
    return false;
  }
}

/**
 * Keeps a picture or video in the folder of its table and answers with its address on the phone. The file gets its name
 * only once it is whole, so that a broken download is never taken for it.
 */
export async function downloadFile(url: string, tableId: string, name: string): Promise<string> {
  const folder = folderOf(tableId);
  folder.create({ intermediates: true, idempotent: true });
  const whole = new File(folder, name);
  if (whole.exists) return whole.uri;
  const part = new File(folder, `${Date.now()}-${name}.part`);
  try {
    await File.downloadFileAsync(url, part);
    if (!part.size) throw new Error('The file is empty.');
    await part.move(whole, { overwrite: true });
    return whole.uri;
  } catch (error) {
    if (part.exists) part.delete();
    throw error;
  }
}

export function deleteFile(tableId: string, name: string): void {
  const file = new File(folderOf(tableId), name);
  if (file.exists) file.delete();
}

export function deleteFiles(tableId: string): void {
  const folder = folderOf(tableId);
  if (folder.exists) folder.delete();
}
