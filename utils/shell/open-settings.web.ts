import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';

/** No page can open the browser's settings: the student is told so. */
export async function openSettings(): Promise<boolean> {
  toastInfo(translate('common.openSettingsNotSupported'));
  return false;
}
