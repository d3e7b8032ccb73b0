import { writeBytes } from '@/utils/files/local-files';
import type { FetchedFile } from './page-files';

export async function fetchFile(url: string, folder: string, _isWanted: () => boolean, _userAgent?: string): Promise<FetchedFile> {
  const answer = await fetch(url);
  return {
    status: answer.status,
    headers: Object.fromEntries(answer.headers),
    keep: async (name) => writeBytes(new Uint8Array(await answer.arrayBuffer()), folder, name),
    drop() {},
  };
}
