import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { themesApi, type ThemeItem } from '@/api/themes';
import { useLanguage } from '@/ui/providers/language';
import { toastError, toastInfo } from '@/utils/dialogs';
import { useLoad } from '@/utils/shell/use-load';
import { usePagedList } from '@/utils/shell/use-paged-list';

const idOf = ({ _id }: ThemeItem) => _id;

async function readWallpapers(page: number) {
  try {
    const { list } = await themesApi.getExternalThemes(page);
    return { success: true, data: list };
  } catch (error) {
    console.warn('获取外部壁纸失败:', error);
    throw error;
  }
}

/** The server's skins, and below them another site's wallpapers page by page. Neither waits for the other. */
export function useSkinStore() {
  const { t, currentLanguage } = useLanguage();
  const navigation = useNavigation();
  const skins = useLoad(themesApi.getActiveThemes, [currentLanguage]);
  // The site doesn't say how many there are: an empty page is the end.
  const wallpapers = usePagedList(readWallpapers, { deps: [currentLanguage], idOf, pageSize: 1 });

  // Wallpapers that are there first would be pushed down by the skins.
  const found = skins.loading && !skins.data ? [] : [...(skins.data ?? []), ...(wallpapers.data ?? [])];
  const isWaiting = found.length === 0 && (skins.loading || wallpapers.loading);

  const tell = useEffectEvent((problem: 'skins' | 'more') => {
    if (!navigation.isFocused()) return;
    if (problem === 'more') toastError(t('common.loadMoreFailed'));
    // Without anything to show, the page itself says so.
    else if (found.length > 0) toastInfo(t('schedule.skinStore.loadFailed'));
  });
  const skinsFailed = !!skins.error && !wallpapers.loading;
  useEffect(() => {
    if (skinsFailed) tell('skins');
  }, [skinsFailed]);
  useEffect(() => {
    if (wallpapers.moreFailed) tell('more');
  }, [wallpapers.moreFailed]);

  function reload() {
    // What failed of the skins is told above. Without its own site there are only no new wallpapers.
    skins.renew();
    wallpapers.renew();
  }

  return {
    themes: found,
    isWaiting,
    hasFailed: found.length === 0 && !!skins.error,
    loading: skins.loading || wallpapers.loading,
    reload,
    more: found.length > 0 && wallpapers.hasMore ? { loading: wallpapers.loadingMore, load: wallpapers.loadMore } : undefined,
  };
}
