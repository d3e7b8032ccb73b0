import { fileNameFromUri } from './open-files';

/** A browser puts the file where its downloads go. */
export async function shareFile(uri: string, _file: object): Promise<boolean> {
  const link = document.createElement('a');
  link.href = uri.split('#')[0];
  link.download = fileNameFromUri(uri, '');
  link.click();
  return true;
}
