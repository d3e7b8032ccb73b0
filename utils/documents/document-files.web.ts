import type { DownloadOptions } from '@/utils/files/download-options';
import { deleteFile, downloadFile } from '@/utils/files/local-files';
import { shareFile } from '@/utils/files/share-file';
import type { FileType } from './local-documents';

/** A browser has no folders, but a cache of its own that outlives the page. */
const openCache = () => caches.open('documents');

export const documentsFolder = (): string => '/documents-on-this-phone/';

export const addressOf = (name: string): string => documentsFolder() + encodeURIComponent(name);

const find = async (uri: string): Promise<Blob | undefined> => (await (await openCache()).match(uri))?.blob();

export const sizeOf = async (uri: string): Promise<number | undefined> => (await find(uri))?.size;

export async function sizeOfAll(): Promise<number> {
  const cache = await openCache();
  const sizes = await Promise.all((await cache.keys()).map(async ({ url }) => (await sizeOf(url)) ?? 0));
  return sizes.reduce((sum, size) => sum + size, 0);
}

export async function fetchInto(name: string, url: string, options: DownloadOptions): Promise<string> {
  const held = await downloadFile(url, '', name, options);
  try {
    await (await openCache()).put(addressOf(name), await fetch(held));
  } finally {
    deleteFile(held);
  }
  return addressOf(name);
}

export const remove = async (uri: string): Promise<boolean> => (await openCache()).delete(uri);

export const removeAll = async (): Promise<void> => void (await caches.delete('documents'));

/** A new tab shows a PDF where the browser still opens one; everything else goes to its downloads. */
export async function handOver(uri: string, name: string, { mimeType }: FileType): Promise<boolean> {
  const file = await find(uri);
  if (!file) return false;
  // Whatever the server called it: as a web page it would run with the rights of the app.
  const address = URL.createObjectURL(new Blob([file], { type: mimeType }));
  // Safari opens none once the file had to be looked up first.
  const tab = mimeType === 'application/pdf' && window.open(address, '_blank');
  if (!tab) await shareFile(`${address}#/${encodeURIComponent(name)}`, { title: name, mimeType });
  // The browser has to read it first.
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
  return true;
}
