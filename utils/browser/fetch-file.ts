import { Directory, File } from 'expo-file-system';
import { downloadAsync } from 'expo-file-system/legacy';
import { freeName } from '@/utils/files/local-files';
import type { FetchedFile } from './page-files';

/** Loads a file into a folder, where it has no name yet. */
export async function fetchFile(url: string, folder: string, userAgent?: string): Promise<FetchedFile> {
  new Directory(folder).create({ intermediates: true, idempotent: true });
  const part = new File(folder, `${Date.now()}.part`);
  const drop = () => {
    if (part.exists) part.delete();
  };
  try {
    const { status, headers } = await downloadAsync(url, part.uri, {
      headers: userAgent ? { 'User-Agent': userAgent } : {},
    });
    const named = Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value] as const);
    return {
      status,
      headers: Object.fromEntries(named),
      async keep(name) {
        await part.move(new File(folder, await freeName(folder, name)));
        return part.uri;
      },
      drop,
    };
  } catch (error) {
    drop();
    throw error;
  }
}
