import { useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { HintCard } from '@/ui/controls/hint-card';
import { Loading } from '@/ui/controls/loading';
import { Screen } from '@/ui/controls/screen';
import { PAGE_COMPONENTS } from '@/ui/explore/page-components';
import { ToolBoundary } from '@/ui/explore/tool-boundary';
import { useLanguage } from '@/ui/providers/language';
import {
  appHost,
  forgetDynamicPage,
  getDynamicPage,
  loadPageScript,
  runExplorePageScript,
} from '@/utils/explore/dynamic-page';
import { useLoad } from '@/utils/shell/use-load';

/** A tool that the server brings along as a script. */
export default function ExploreDynamicScreen() {
  const { t } = useLanguage();
  const insets = useSafeAreaInsets();
  const navigation = useNavigation();
  const [page] = useState(getDynamicPage);
  useEffect(forgetDynamicPage, []);

  const tool = useLoad(async () => {
    const script = page && (await loadPageScript(page));
    const Tool = script && runExplorePageScript(script, PAGE_COMPONENTS, appHost(page.params, navigation));
    return { Tool: Tool || undefined };
  });
  const Tool = tool.data?.Tool;
  const reason = tool.error instanceof Error ? tool.error.message : '';
  const failure = (
    <HintCard
      picture="construct-outline"
      text={reason || t('explore.dynamicPageLoadFailed')}
      action={tool.error ? { title: t('common.retry'), onPress: tool.reload } : undefined}
    />
  );

  return (
    <Screen scroll={false} title={page?.title || t('explore.dynamicPage')} contentStyle={{ paddingBottom: insets.bottom }}>
      {tool.loading ? (
        <Loading text={t('common.loading')} />
      ) : Tool ? (
        <ToolBoundary fallback={failure}>
          <Tool />
        </ToolBoundary>
      ) : (
        failure
      )}
    </Screen>
  );
}
