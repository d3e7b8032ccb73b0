import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { deleteFolder, downloadFile, fileSize, folderIn, keepsFiles } from '@/utils/files/local-files';
import { stored } from '@/utils/storage/stored';
import type { DisplaySettings } from './display-settings';

export type BackgroundMediaType = 'image' | 'video';

/** The picture or video behind a table, as this phone keeps it. */
export interface BackgroundMediaCacheEntry {
  localUri: string;
  /** Where the file came from. */
  remoteUrl: string;
  cachedAt: number;
  tableId: string;
  mediaType: BackgroundMediaType;
}

interface BackgroundMedia {
  mediaType: BackgroundMediaType;
  remoteUrl: string | null | undefined;
  tableId: string | null | undefined;
}

const MOST_REPAIRS = 3;
const RELOAD_PAUSE = 300;

/** One address always gives one name. */
function fileName(remoteUrl: string, mediaType: BackgroundMediaType): string {
  let hash = 0;
  for (let at = 0; at < remoteUrl.length; at++) hash = (Math.imul(hash, 31) + remoteUrl.charCodeAt(at)) | 0;
  return `bg_${Math.abs(hash).toString(16)}.${mediaType === 'image' ? 'jpg' : 'mp4'}`;
}

/** Table ids come from the server; none of them may lead out of the folder. */
const folderOf = (tableId: string) => folderIn('cache', 'background-media', tableId.replace(/[^\w-]/g, '_'));

async function findCopy(remoteUrl: string, tableId: string, mediaType: BackgroundMediaType) {
  const entry = keepsFiles ? await stored.backgroundMedia(tableId).get() : null;
  const isWanted = entry?.remoteUrl === remoteUrl && entry.mediaType === mediaType;
  return isWanted && (await fileSize(entry.localUri)) ? entry.localUri : undefined;
}

/** Downloads the file, `anew` even if it is there, and remembers it as the table's background; nothing when that fails. */
export async function downloadBackgroundMedia(
  remoteUrl: string,
  tableId: string,
  mediaType: BackgroundMediaType,
  anew = false,
): Promise<string | undefined> {
  if (!keepsFiles) return undefined;
  const folder = folderOf(tableId);
  const name = fileName(remoteUrl, mediaType);
  try {
    const isThere = !anew && (await fileSize(folder + name));
    const localUri = isThere ? folder + name : await downloadFile(remoteUrl, folder, name);
    await stored.backgroundMedia(tableId).set({ localUri, remoteUrl, cachedAt: Date.now(), tableId, mediaType });
    return localUri;
  } catch {
    return undefined;
  }
}

const loads = new Map<string, Promise<string>>();

/** The address to show: the phone's own copy of the background, else the one it was given. */
export function loadBackgroundMedia({ mediaType, remoteUrl, tableId }: BackgroundMedia): Promise<string> {
  if (!remoteUrl?.trim()) return Promise.resolve('');
  if (!tableId) return Promise.resolve(remoteUrl);
  const key = `${tableId}:${mediaType}:${remoteUrl}`;
  const running = loads.get(key);
  if (running) return running;
  const load = findCopy(remoteUrl, tableId, mediaType)
    .then(async (copy) => copy ?? (await downloadBackgroundMedia(remoteUrl, tableId, mediaType)) ?? remoteUrl)
    .catch(() => remoteUrl)
    .finally(() => loads.delete(key));
  loads.set(key, load);
  return load;
}

/** After the settings were saved: whether the phone's copy had to be replaced, and where the new one is. */
export async function checkAndUpdateBackgroundMedia(
  remoteUrl: string,
  tableId: string,
  mediaType: BackgroundMediaType,
): Promise<{ hasChanged: boolean; localUri?: string }> {
  const copy = await findCopy(remoteUrl, tableId, mediaType).catch(() => undefined);
  return copy
    ? { hasChanged: false, localUri: copy }
    : { hasChanged: true, localUri: await downloadBackgroundMedia(remoteUrl, tableId, mediaType) };
}

/** The same for the picture or video of a look, if it has one. */
export function fetchBackground(look: Partial<DisplaySettings>, tableId: string) {
  const { tableBackgroundType: type, tableBackgroundImage: image, tableBackgroundVideo: video } = look;
  if (type === 'image' && image) void checkAndUpdateBackgroundMedia(image, tableId, type);
  if (type === 'video' && video) void checkAndUpdateBackgroundMedia(video, tableId, type);
}

export async function deleteBackgroundMediaCache(tableId: string): Promise<void> {
  try {
    deleteFolder(folderOf(tableId));
    await stored.backgroundMedia(tableId).remove();
  } catch (error) {
    console.warn('The background of a deleted table is still on the phone:', error);
  }
}

/** What a screen remembers of the background it shows; it starts anew with every background. */
interface MediaLoadErrorContext {
  mediaType: BackgroundMediaType;
  remoteUrl: string | null | undefined;
  currentTableId: string | null | undefined;
  retryCountRef: { current: number };
  isRedownloadingRef: { current: boolean };
  /** Shows another address. */
  setLocalUri: (uri: string) => void;
}

/** Called when a background fails to show: fetches it anew, and after three times tells the student. */
export async function handleMediaLoadError(context: MediaLoadErrorContext): Promise<void> {
  const { mediaType, remoteUrl, currentTableId, retryCountRef, isRedownloadingRef, setLocalUri } = context;
  if (isRedownloadingRef.current) return;
  if (retryCountRef.current >= MOST_REPAIRS) {
    Alert.alert(
      translate(mediaType === 'image' ? 'schedule.imageLoadFailedTitle' : 'schedule.videoLoadFailedTitle'),
      translate(mediaType === 'image' ? 'schedule.imageLoadFailedMessage' : 'schedule.videoLoadFailedMessage'),
    );
    return;
  }
  retryCountRef.current++;
  if (!remoteUrl) return;
  isRedownloadingRef.current = true;
  try {
    const copy = currentTableId && (await renewCopy(remoteUrl, currentTableId, mediaType));
    // An empty address in between makes the screen load the same one again.
    setLocalUri('');
    await new Promise((resolve) => setTimeout(resolve, RELOAD_PAUSE));
    setLocalUri(copy || remoteUrl);
  } finally {
    isRedownloadingRef.current = false;
  }
}

/** A copy that doesn't show may be broken. Without a connection it stays: perhaps only the address on the web didn't show. */
const renewCopy = async (remoteUrl: string, tableId: string, mediaType: BackgroundMediaType) =>
  (await downloadBackgroundMedia(remoteUrl, tableId, mediaType, true)) ??
  findCopy(remoteUrl, tableId, mediaType).catch(() => undefined);
