import { Platform, Share } from 'react-native';

/** Hands a text to another app. False where no app can be offered, as in most browsers on a computer. */
export async function shareText(message: string, title: string): Promise<boolean> {
  if (Platform.OS === 'web' && !('share' in navigator)) return false;
  return Share.share({ message, title }).then(
    () => true,
    // A browser calls it an error when the student changes their mind.
    (error) => error?.name === 'AbortError',
  );
}
