import { Screen } from '@/ui/controls/screen';
import { ExploreScreen } from '@/ui/explore/explore-screen';
import { useLanguage } from '@/ui/providers/language';

/** The tab's content for whoever has hidden the tab. */
export default function ExploreEntryScreen() {
  const { t } = useLanguage();
  return (
    <Screen soft title={t('explore.title')} scroll={false}>
      <ExploreScreen hideTopHeader />
    </Screen>
  );
}
