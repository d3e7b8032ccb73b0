import { router, useLocalSearchParams } from 'expo-router';
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useFeed } from '@/ui/community/use-feed';
import { HintCard } from '@/ui/controls/hint-card';
import { tellPlace } from '@/ui/controls/list-place';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { AccentButton } from '@/ui/social/accent-button';
import { KindHero } from '@/ui/social/hero';
import { FailedNote, LoadState } from '@/ui/social/load-state';
import { PostCard } from '@/ui/social/post-card';
import { SocialPage } from '@/ui/social/social-page';
import { filterPostsBySocialKind, normalizeSocialKind } from '@/utils/community/social-posts';

/** The posts of one kind. */
export default function SocialListScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const kind = normalizeSocialKind(useLocalSearchParams().kind);
  const feed = useFeed();

  return (
    <SocialPage
      kind={kind}
      label={t('community.home.matchingLabel')}
      action={
        <AccentButton
          kind={kind}
          icon="add"
          title={t('community.social.publish')}
          onPress={() => router.navigate({ pathname: '/community-compose', params: { kind } })}
        />
      }
    >
      <FlatList
        data={feed.data && filterPostsBySocialKind(feed.data, kind)}
        onLayout={tellPlace}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <PostCard post={item} kind={kind} />}
        ListHeaderComponent={
          <View style={styles.head}>
            <KindHero kind={kind} />
            {feed.data && <FailedNote state={feed} />}
          </View>
        }
        ListEmptyComponent={
          feed.data ? (
            <HintCard picture="planet-outline" text={t(`community.social.kinds.${kind}.empty`)} />
          ) : (
            <LoadState state={feed} text={t('community.social.loading')} kind={kind} />
          )
        }
        initialNumToRender={6}
        maxToRenderPerBatch={4}
        windowSize={7}
        contentContainerStyle={[styles.list, { paddingBottom: bottom + 24 }]}
        refreshControl={<PullToRefresh loading={feed.loading} onRefresh={feed.renew} />}
      />
    </SocialPage>
  );
}

const useStyles = makeStyles(() => ({
  head: { gap: 12 },
  list: { flexGrow: 1, paddingHorizontal: 16, gap: 12, width: '100%', maxWidth: 720, alignSelf: 'center' },
}));
