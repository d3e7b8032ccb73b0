import type { DownloadOptions } from '@/utils/files/download-options';
import { deleteFile, deleteFolder, downloadFile, fileSize, folderIn, folderSize } from '@/utils/files/local-files';
import { shareFile } from '@/utils/files/share-file';
import type { FileType } from './local-documents';

/** Not in the cache, which the phone may empty: these were paid for. */
export const documentsFolder = (): string => folderIn('document', 'documents');

export const addressOf = (name: string): string => documentsFolder() + encodeURIComponent(name);

/** In bytes; nothing when there is no such file. */
export const sizeOf = fileSize;

export const sizeOfAll = async (): Promise<number> => folderSize(documentsFolder());

/** Answers with the address of the file, which is there only once it is whole. */
export const fetchInto = (name: string, url: string, options: DownloadOptions): Promise<string> =>
  downloadFile(url, documentsFolder(), name, options);

export async function remove(uri: string): Promise<boolean> {
  if ((await fileSize(uri)) === undefined) return false;
  deleteFile(uri);
  return true;
}

export const removeAll = async (): Promise<void> => deleteFolder(documentsFolder());

/** Offers the file to other apps. False where the phone offers none. */
export const handOver = (uri: string, name: string, type: FileType): Promise<boolean> =>
  shareFile(uri, { title: name, ...type });
