import { requireOptionalNativeModule } from 'expo';

interface WebStorage {
  clear(): Promise<void>;
}

/** Deletes what pages in the web views have kept besides cookies. */
export const clearWebStorage = async () => requireOptionalNativeModule<WebStorage>('WebStorage')?.clear();
