import { router, useNavigation } from 'expo-router';
import type { TextKey } from '@/i18n/texts';
import { useLanguage } from '@/ui/providers/language';
import { toastError, toastSuccess } from '@/utils/dialogs';
import type { LocalTableSettings } from '@/utils/schedule-storage';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';
import { saveSettings } from '@/utils/timetable/unsent';

/**
 * Saves a table's settings once, however often it is asked to, and leaves the page. After a refusal the page stays with
 * all that was changed on it.
 */
export function useSaving(successText: TextKey) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const [saving, whileSaving] = useBusy();

  async function save(tableId: string, prepare: () => Promise<LocalTableSettings>) {
    try {
      const isSent = await saveSettings(tableId, await prepare());
      // Who has left in the meantime stays where they are.
      if (!navigation.isFocused()) return;
      router.back();
      if (isSent) toastSuccess(t(successText));
      else toastError(t('schedule.settings.saveError'));
    } catch (error) {
      console.warn('A table’s settings weren’t saved:', error);
      if (navigation.isFocused()) tellFailure(error, t('schedule.settings.saveFailed'));
    }
  }

  return { saving, save: (...given: Parameters<typeof save>) => whileSaving(() => save(...given)) };
}
