import { setStringAsync } from 'expo-clipboard';
import { Platform, Share } from 'react-native';
import { translate } from '@/i18n/lookup';
import { Alert, toastSuccess } from '@/utils/dialogs';

/** Hands a text to another app. False where no app can be offered, as in most browsers on a computer. */
async function shareText(message: string, title: string): Promise<boolean> {
  if (Platform.OS === 'web' && !('share' in navigator)) return false;
  return Share.share({ message, title }).then(
    () => true,
    // A browser calls it an error when the student changes their mind.
    (error) => error?.name === 'AbortError',
  );
}

/** Safari copies nothing once the text had to be fetched first, which expo-clipboard would call copied all the same. */
async function copyText(text: string): Promise<boolean> {
  try {
    if (!navigator.clipboard) return await setStringAsync(text);
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return false;
  }
}

/** For a text that classmates copy anyway: it is on the clipboard also where there is no app to send it with. */
export async function copyAndSend(text: string, title: string, copied = translate('common.copiedToClipboard')) {
  const isCopied = await copyText(text);
  if (await shareText(text, title)) return;
  if (isCopied) toastSuccess(copied);
  // The student can still copy it by hand.
  else Alert.alert(title, text);
}

/** For any other text: the clipboard stays as it is wherever there is an app to send it with. */
export async function sendOrCopy(text: string, title: string) {
  if (!(await shareText(text, title))) await copyAndSend(text, title);
}
