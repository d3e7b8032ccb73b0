import { Stack } from 'expo-router';
import { ExploreScreen } from '@/ui/explore/explore-screen';
import { useLanguage } from '@/ui/providers/language';

/** The tab's content for whoever has hidden the tab. */
export default function ExploreEntryScreen() {
  const { t } = useLanguage();
  return (
    <>
      <Stack.Screen options={{ title: t('explore.title'), headerBackTitle: t('common.back') }} />
      <ExploreScreen hideTopHeader />
    </>
  );
}
