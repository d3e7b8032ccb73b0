import { requireOptionalNativeModule } from 'expo';

/** What the phone knows of a file that another app handed over. */
export interface NativeFileInfo {
  uri?: string | null;
  name?: string | null;
  mimeType?: string | null;
  extension?: string | null;
  size?: number | null;
}

interface DocumentFileInfo {
  getFileInfoAsync(uri: string): Promise<NativeFileInfo | null>;
  cacheFileAsync(uri: string, fallbackName: string): Promise<NativeFileInfo | null>;
  /** Refuses files of this app itself: whoever shares them with us can't read them, and must not make us upload them. */
  consumeAndCacheIntentFilesAsync?(fallbackName: string): Promise<NativeFileInfo[]>;
}

const findModule = () => requireOptionalNativeModule<DocumentFileInfo>('DocumentFileInfo');

/** Nothing when the phone can't tell. */
export const getFileInfoAsync = async (uri: string) => (await findModule()?.getFileInfoAsync(uri)) ?? undefined;

/** Copies the file to where the app can read it; nothing when the app has to do so itself. */
export const cacheFileAsync = async (uri: string, fallbackName: string) =>
  (await findModule()?.cacheFileAsync(uri, fallbackName)) ?? undefined;

/** Takes the files that another app has just shared with this one, each copied to where the app can read it. */
export const consumeAndCacheIntentFilesAsync = async (fallbackName: string) =>
  (await findModule()?.consumeAndCacheIntentFilesAsync?.(fallbackName)) ?? [];
