import { router } from 'expo-router';
import { useDeferredValue, useState } from 'react';
import { FlatList, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useOwnProfile } from '@/ui/account/use-own-profile';
import { CampusCard } from '@/ui/community/campus-card';
import { FeedCard } from '@/ui/community/feed-card';
import { PlazaBanner } from '@/ui/community/plaza-banner';
import { PlazaBar } from '@/ui/community/plaza-bar';
import { KindTabs, OrderChips } from '@/ui/community/plaza-tabs';
import { PublishStrip } from '@/ui/community/publish-strip';
import { useFeed } from '@/ui/community/use-feed';
import { HintCard } from '@/ui/controls/hint-card';
import { tellPlace } from '@/ui/controls/list-place';
import { LoadHint } from '@/ui/controls/load-hint';
import { Loading } from '@/ui/controls/loading';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { FailedNote } from '@/ui/social/load-state';
import { getPlazaPosts, type PlazaOrder } from '@/utils/community/plaza';
import { getPostSocialKind, type SocialKind } from '@/utils/community/social-posts';

export default function CommunityScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const { profile } = useOwnProfile();
  const feed = useFeed();
  const [kind, setKind] = useState<SocialKind>();
  const [order, setOrder] = useState<PlazaOrder>('recommend');

  // What the first glance meets stands there at once, and the rest a moment later.
  const choice = `${kind} ${order}`;
  const isSettled = useDeferredValue(choice) === choice;
  const school = profile?.school_name?.trim();
  const all = getPlazaPosts(feed.data ?? [], kind, order, school);
  const posts = isSettled ? all : all.slice(0, 2);
  const campus = school || t('community.home.allCampus');
  const notice = posts[0]?.topic?.trim() || posts[0]?.body?.trim() || t('community.home.welcomePlaza');

  function choose(next?: SocialKind) {
    setKind(next);
    setOrder('recommend');
  }

  /** Above the first card, and above the first of the others when that one stands out. */
  const headings = kind
    ? [`${t(`community.home.tabTitles.${kind}`)} · ${t('community.home.latestPublish')}`]
    : [t('community.home.plazaRecommend'), t('community.home.latestUpdates')];

  // The phone knows the student's school in a moment; another name would only flash up.
  if (profile === undefined) return <View style={styles.screen} />;
  return (
    <View style={styles.screen}>
      <PlazaBar campus={campus} />
      <FlatList
        data={posts}
        onLayout={tellPlace}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => (
          <View style={styles.post}>
            {headings[index] && (
              <Text variant="heading" role="heading" style={styles.heading}>
                {headings[index]}
              </Text>
            )}
            <FeedCard post={item} kind={kind ?? getPostSocialKind(item, index)} featured={!kind && index === 0} campus={campus} />
          </View>
        )}
        ListHeaderComponent={
          <View style={styles.top}>
            <CampusCard campus={campus} school={school} notice={notice} />
            <PlazaBanner onPress={() => setKind(undefined)} />
            <View>
              <KindTabs kind={kind} onChange={choose} />
              <OrderChips order={order} ofAll={!kind} onChange={setOrder} />
            </View>
            {kind && (
              <PublishStrip
                kind={kind}
                onPublish={() => router.navigate({ pathname: '/community-compose', params: { kind } })}
              />
            )}
            {feed.data && <FailedNote state={feed} />}
          </View>
        }
        ListEmptyComponent={
          feed.loading && !feed.data ? (
            <Loading text={t('community.loadingPosts')} />
          ) : feed.error && !feed.data ? (
            <LoadHint state={feed} />
          ) : (
            <HintCard picture="nothing" text={t('community.home.noContentInCategory')} />
          )
        }
        // Keeps the page from jumping while most of the posts are still to come.
        ListFooterComponent={isSettled ? null : <View style={{ height }} />}
        // One card at a time, and few of them: each has a picture to place.
        initialNumToRender={3}
        maxToRenderPerBatch={1}
        windowSize={4}
        refreshControl={<PullToRefresh loading={feed.loading} onRefresh={feed.renew} />}
        style={styles.list}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
      />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  list: { flex: 1 },
  content: { flexGrow: 1, paddingHorizontal: 16, width: '100%', maxWidth: 720, alignSelf: 'center' },
  top: { gap: 12, paddingTop: 12 },
  post: { paddingTop: 12 },
  heading: { marginTop: 4, marginBottom: 12 },
}));
