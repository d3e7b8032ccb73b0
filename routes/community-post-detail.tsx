import { LinearGradient } from 'expo-linear-gradient';
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { communityApi, type CommunityPost } from '@/api/community';
import { AuthorRow } from '@/ui/community/author-row';
import { CryptoArtwork } from '@/ui/community/crypto-artwork';
import { FloatingPage, FloatingButton } from '@/ui/community/floating-page';
import { PostActions } from '@/ui/community/post-actions';
import { PostImages } from '@/ui/community/post-images';
import { ReplyBar } from '@/ui/community/reply-bar';
import { ReplyCard } from '@/ui/community/reply-card';
import { useFloating } from '@/ui/community/use-floating';
import { useLike } from '@/ui/community/use-like';
import { usePost, useReply } from '@/ui/community/use-post';
import { HintCard } from '@/ui/controls/hint-card';
import { LoadHint } from '@/ui/controls/load-hint';
import { Loading } from '@/ui/controls/loading';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { useAge } from '@/ui/shell/use-age';
import { FailedNote } from '@/ui/social/load-state';
import { tokenManager } from '@/utils/http/request';
import { formatRelativeTime } from '@/utils/shell/relative-time';
import { sendOrCopy } from '@/utils/shell/share-text';

export default function CommunityPostDetailScreen() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { side, height, lift, room } = useFloating();
  const { id } = useLocalSearchParams<{ id: string }>();
  const loads = usePost(id);
  const { post, replies, isGone, renew } = loads;
  const like = useLike(post.change);
  const reply = useReply(loads);

  function share({ id: shared, author, body }: CommunityPost) {
    const name = author || t('community.social.profile.defaultName');
    const text = t('common.labelled', { label: name, value: body || t('community.detail.picture') });
    void sendOrCopy(text, t('community.detail.title'));
    void countShare(shared);
  }

  const { data } = post;
  return (
    <FloatingPage
      greeting={t('community.detail.greeting')}
      title={t('community.detail.title')}
      corner={<FloatingButton icon="share-outline" label={t('community.detail.share')} onPress={() => data && share(data)} />}
      floating={
        <>
          <LinearGradient
            colors={[`${theme.background}00`, theme.background, theme.background]}
            locations={[0, 0.5, 1]}
            style={[styles.fade, { height: room }]}
          />
          <ReplyBar
            reply={reply}
            label={t('community.detail.replyPlaceholder')}
            color={theme.brandFill}
            onColor={theme.onBrand}
            size={Math.max(44, Math.round(height * 0.78))}
            style={[styles.bar, { left: side, right: side, bottom: lift, height, borderRadius: height / 2 }]}
          />
        </>
      }
    >
      {data ? (
        <>
          <Post post={data} onLike={() => void like(data)} />
          <View style={styles.title}>
            <Text variant="heading" role="heading">
              {t('community.detail.replies')}
            </Text>
            <Text variant="secondary">{data.stats?.comments ?? 0}</Text>
          </View>
          <FailedNote state={replies} />
          {replies.loading && !replies.data && <Loading />}
          {replies.data?.map((one) => <ReplyCard key={one.id} reply={one} />)}
          {replies.data?.length === 0 && (
            <Text variant="secondary" style={styles.none}>
              {t('community.detail.emptyReplies')}
            </Text>
          )}
        </>
      ) : isGone ? (
        <HintCard
          picture="refresh"
          text={t('community.detail.notFound')}
          action={{ title: t('common.retry'), onPress: renew }}
        />
      ) : post.loading ? (
        <Loading text={t('community.detail.loading')} />
      ) : (
        <LoadHint state={{ ...post, reload: renew }} />
      )}
    </FloatingPage>
  );
}

function Post({ post, onLike }: { post: CommunityPost; onLike: () => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const time = useAge(() => (post.create_time ? formatRelativeTime(post.create_time, { short: true }) : ''));
  return (
    <>
      <View style={styles.head}>
        <AuthorRow of={post} time={time || undefined} size={48} />
        <View style={styles.topic}>
          <Text variant="secondary" numberOfLines={1}>
            {post.topic || t('community.detail.defaultTopic')}
          </Text>
        </View>
      </View>
      {!!post.body && <Text style={styles.body}>{post.body}</Text>}
      <PostImages images={post.images} />
      {post.mode === 'event' && <CryptoArtwork />}
      <PostActions post={post} onLike={onLike} />
      <View style={styles.divider} />
    </>
  );
}

/** The student doesn't wait for it. A guest isn't counted: nobody may ask for that without an account. */
async function countShare(id: string) {
  if (!(await tokenManager.getToken())) return;
  await communityApi.sharePost(id).catch((error) => console.warn('The share was not counted:', error));
}

const useStyles = makeStyles((theme, isDark) => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  topic: { maxWidth: '40%', paddingHorizontal: 12, paddingVertical: 5, borderRadius: 15, backgroundColor: theme.card },
  body: { fontSize: 16, lineHeight: 25 },
  divider: { height: 1, backgroundColor: theme.border },
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  none: { paddingVertical: 24, textAlign: 'center' },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  bar: {
    position: 'absolute',
    paddingLeft: 22,
    paddingRight: 6,
    backgroundColor: isDark ? theme.fill : theme.card,
    boxShadow: '0 6px 24px rgba(15, 23, 42, 0.16)',
  },
}));
