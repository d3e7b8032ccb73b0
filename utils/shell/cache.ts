import { Image } from 'expo-image';
import type { LanguageCode } from '@/i18n/languages';
import { formatNumber } from '@/i18n/writing';
import { deleteFolder, folderIn, folderSize, keepsFiles } from '@/utils/files/local-files';

/** What is fetched or copied again when it is next needed. Documents, files of web pages, fonts and update packages stay. */
const getManagedCacheTargets = () => [
  // Files that other apps handed over
  folderIn('cache', 'open-files'),
  // Backgrounds of timetables
  folderIn('cache', 'background-media'),
  folderIn('document', 'background-media'),
];

/** In bytes; 0 when it can't be told. Pictures that the app has shown aren't counted. */
export async function calculateCacheSize(): Promise<number> {
  try {
    return getManagedCacheTargets().reduce((sum, folder) => sum + folderSize(folder), 0);
  } catch (error) {
    console.warn('计算缓存大小失败:', error);
    return 0;
  }
}

/** False when something is left; the rest is deleted all the same. */
export async function clearCache(): Promise<boolean> {
  const clearPictures = async () => {
    const isCleared = await Image.clearDiskCache();
    // A browser has no such cache to clear.
    if (!isCleared && keepsFiles) throw new Error('The pictures are still there');
  };
  await Image.clearMemoryCache().catch((error) => console.warn('The pictures stay in memory:', error));

  const deletions = getManagedCacheTargets().map((folder) => async () => deleteFolder(folder));
  const outcomes = await Promise.allSettled([clearPictures, ...deletions].map((clear) => clear()));
  const failures = outcomes.filter((outcome) => outcome.status === 'rejected');
  for (const { reason } of failures) console.warn('清除缓存失败:', reason);
  return failures.length === 0;
}

const UNITS = ['B', 'KB', 'MB', 'GB'];

export function formatFileSize(bytes: number, language: LanguageCode): string {
  const power = bytes ? Math.min(Math.floor(Math.log(bytes) / Math.log(1024)), UNITS.length - 1) : 0;
  return `${formatNumber(bytes / 1024 ** power, language)} ${UNITS[power]}`;
}
