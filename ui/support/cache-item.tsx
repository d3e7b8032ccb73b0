import { MenuItem } from '@/ui/controls/menu';
import { useLanguage } from '@/ui/providers/language';
import { confirm, toastError, toastSuccess } from '@/utils/dialogs';
import { calculateCacheSize, clearCache, formatFileSize } from '@/utils/shell/cache';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';

/** How much room the app could give back, and the way to have it back. */
export function CacheItem() {
  const { t, currentLanguage } = useLanguage();
  const size = useLoad(calculateCacheSize);
  const [clearing, whileClearing] = useBusy();
  const text = size.loading ? t('common.calculating') : formatFileSize(size.data ?? 0, currentLanguage);

  async function clear() {
    const question = { title: t('settings.cache'), message: t('settings.clearCacheConfirm', { size: text }) };
    if (!(await confirm({ ...question, destructive: true }))) return;
    if (!(await clearCache())) return toastError(t('errors.unknown'));
    size.reload();
    toastSuccess(t('settings.cacheCleared'));
  }

  return (
    <MenuItem
      icon="file-tray-full"
      color="#f59e0b"
      title={t('settings.cache')}
      value={text}
      disabled={clearing}
      onPress={() => whileClearing(clear)}
    />
  );
}
