import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { NoRoomError } from '@/utils/files/download-options';
import { folderIn, freeName, writeBytes } from '@/utils/files/local-files';
import { openFile } from '@/utils/files/open-file';
import { shareFile } from '@/utils/files/share-file';
import { base64ToBytes } from '@/utils/http/base64';
import { openInBrowser } from '@/utils/shell/open-outside';
import { tellFailure } from '@/utils/shell/tell-failure';
import { fetchFile } from './fetch-file';
import {
  getFilenameFromContentDisposition,
  guessFilenameFromUrl,
  nameOfBlob,
  readImageDataUrl,
  sanitizeFilename,
} from './file-names';
import { withoutSession } from './session-address';

/** A file that has been loaded and has no name yet. */
export interface FetchedFile {
  status: number;
  /** Their names are in lower case. */
  headers: Record<string, string>;
  /** Gives it a name that is free, and answers with its address. */
  keep: (name: string) => Promise<string>;
  drop: () => void;
}

/** One file at a time; the page's screen shows it. */
interface Busy {
  state: { get: () => { busy: boolean }; set: (change: { busy: boolean }) => void };
  /** The page; none once the student has left it. */
  webView: { readonly current: unknown };
}

/** Pages choose the names of their files, so that these may never lie among the app's own. */
const downloads = () => folderIn('document', 'browser-downloads');

async function whileBusy({ state }: Busy, work: () => Promise<void>) {
  if (state.get().busy) return;
  state.set({ busy: true });
  await work().finally(() => state.set({ busy: false }));
}

export interface DownloadOptions {
  contentDisposition?: string;
  userAgent?: string;
}

/**
 * Loads a file that a page leads to, and opens it. What can't be loaded is tried in the phone's browser. Whoever has left
 * the page meanwhile isn't disturbed by its file.
 */
export const downloadAndOpen = (screen: Busy, url: string, options: DownloadOptions = {}) =>
  whileBusy(screen, async () => {
    try {
      const { uri, name } = await download(screen, url, options);
      await openFile(uri);
      Alert.alert(translate('explore.downloadComplete'), name);
    } catch (error) {
      console.warn('The file could not be downloaded:', error);
      if (!screen.webView.current) return;
      // The browser would fill the phone with the same file.
      if (!(error instanceof NoRoomError) && (await openInBrowser(withoutSession(url)))) return;
      Alert.alert(translate('explore.downloadFailed'), translate('common.pleaseRetryLater'));
    }
  });

async function download({ webView }: Busy, url: string, { contentDisposition, userAgent }: DownloadOptions) {
  const file = await fetchFile(url, downloads(), () => !!webView.current, userAgent);
  try {
    if (!webView.current) throw new Error('The page was left');
    const { status, headers } = file;
    if (status < 200 || status > 299) throw new Error(`The server answered ${status}`);
    const given = getFilenameFromContentDisposition(contentDisposition || headers['content-disposition']);
    const name = sanitizeFilename(given) || sanitizeFilename(guessFilenameFromUrl(url)) || `download-${Date.now()}`;
    // A school's system says so to whoever isn't signed in.
    const isPage = /^text\/html\b/i.test(headers['content-type'] ?? '');
    if (isPage && !/\.html?$/i.test(name)) throw new Error('The server answered with a web page');
    return { uri: await file.keep(name), name };
  } catch (error) {
    file.drop();
    throw error;
  }
}

async function save(base64: string, name: string): Promise<string> {
  const folder = downloads();
  const bytes = decode(base64);
  return writeBytes(bytes, folder, await freeName(folder, name, bytes.length));
}

/** Pages may hand over anything: what the phone says of a text that is no file is meant for developers. */
function decode(base64: string): Uint8Array {
  try {
    return base64ToBytes(base64);
  } catch {
    throw new Error(translate('common.pleaseRetryLater'));
  }
}

const tell = (error: unknown) => tellFailure(error, { title: translate('explore.saveFailed') });

/** Offers a picture that a page made to the student's other apps, among them the album. */
export async function saveBlobImage(dataUrl: string) {
  const image = readImageDataUrl(dataUrl);
  if (!image) return;
  try {
    const uri = await save(image.base64, `blob_save_${Date.now()}.${image.ending}`);
    const title = translate('explore.shareDialogTitle');
    if (await shareFile(uri, { title, mimeType: image.mimeType })) return;
    Alert.alert(translate('explore.saveFailed'), translate('explore.sharingNotSupported'));
  } catch (error) {
    tell(error);
  }
}

interface BlobFile {
  base64: string;
  mime: string;
  filename?: string;
}

/** The same for any other file. */
export const saveBlobFile = (screen: Busy, { base64, mime, filename }: BlobFile) =>
  whileBusy(screen, async () => {
    if (!base64) return;
    try {
      const name = nameOfBlob(filename, mime, base64, Date.now());
      const uri = await save(base64, name);
      if (!(await shareFile(uri, { title: translate('explore.shareDialogTitle') }))) await openFile(uri);
      Alert.alert(translate('explore.saveSuccess'), translate('explore.fileSaved', { name }));
    } catch (error) {
      tell(error);
    }
  });
