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
}

const findModule = () => requireOptionalNativeModule<DocumentFileInfo>('DocumentFileInfo');

/** Nothing when the phone can't tell. */
export const getFileInfoAsync = async (uri: string) => (await findModule()?.getFileInfoAsync(uri)) ?? undefined;

/** Copies the file to where the app can read it; nothing when the app has to do so itself. */
export const cacheFileAsync = async (uri: string, fallbackName: string) =>
  (await findModule()?.cacheFileAsync(uri, fallbackName)) ?? undefined;
