import { router } from 'expo-router';
import type { TextKey } from '@/i18n/texts';
import { useLanguage } from '@/ui/providers/language';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { isSignedOut } from '@/utils/http/session';
import type { LocalTableSettings } from '@/utils/schedule-storage';
import { useAttempt } from '@/utils/shell/use-attempt';
import { saveSettings } from '@/utils/timetable/unsent';

/**
 * Saves a table's settings and leaves the page. After a refusal the page stays with all that was changed on it, or
 * `reopen` brings it back.
 */
export function useSaving(successText: TextKey, reopen: () => void) {
  const { t } = useLanguage();
  const [saving, attempt] = useAttempt(t('schedule.settings.saveFailed'), reopen);

  const save = (tableId: string, prepare: () => Promise<LocalTableSettings>) =>
    attempt(async (isHere) => {
      const settings = await prepare();
      const isSent = await saveSettings(tableId, settings).catch((error) => {
        // They wait for their student.
        if (isSignedOut(error)) return undefined;
        throw error;
      });
      if (isSent === undefined || !isHere()) return;
      router.back();
      if (isSent) toastSuccess(t(successText));
      else toastError(t('schedule.settings.saveError'));
    });

  return { saving, save };
}
