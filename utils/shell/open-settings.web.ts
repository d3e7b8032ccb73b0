import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';

/** No page can open the browser's settings: the student is told where they are. */
export async function openSettings(): Promise<boolean> {
  toastInfo(translate('common.browserSettings'));
  return false;
}
