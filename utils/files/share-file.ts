import { isAvailableAsync, shareAsync } from 'expo-sharing';

interface SharedFile {
  /** Heads the choice of apps. */
  title: string;
  /** "text/calendar"; without one the file's ending says it. */
  mimeType?: string;
  /** The same for systems that name kinds of files in their own way. */
  UTI?: string;
}

/** Hands a file of the app to another one. False where the phone offers none. */
export async function shareFile(uri: string, { title, ...kind }: SharedFile): Promise<boolean> {
  if (!(await isAvailableAsync())) return false;
  await shareAsync(uri, { ...kind, dialogTitle: title });
  return true;
}
