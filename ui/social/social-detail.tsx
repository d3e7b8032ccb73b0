import { Image } from 'expo-image';
import { router, useLocalSearchParams } from 'expo-router';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { CommunityComment, CommunityPost } from '@/api/community';
import { AuthorRow, openAuthor } from '@/ui/community/author-row';
import { KindChip } from '@/ui/community/kind-chip';
import { ReplyBar } from '@/ui/community/reply-bar';
import { usePost, useReply } from '@/ui/community/use-post';
import { HintCard } from '@/ui/controls/hint-card';
import { useKeyboardRoom } from '@/ui/controls/keyboard-style';
import { Loading } from '@/ui/controls/loading';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { useAge } from '@/ui/shell/use-age';
import { getCardTitle, socialKindMeta, type SocialKind } from '@/utils/community/social-posts';
import { formatRelativeTime } from '@/utils/shell/relative-time';
import { AccentButton } from './accent-button';
import { Card, Counts } from './card';
import { KindHero } from './hero';
import { FailedNote, LoadState } from './load-state';
import { SocialPage } from './social-page';

/** A post as one of the four kinds, with its discussion. The kind is that of the address, whatever the post is. */
export function SocialDetailScreen({ kind }: { kind: SocialKind }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const { id } = useLocalSearchParams<{ id?: string }>();
  const loads = usePost(id);
  const { post, replies, isGone, renew } = loads;
  const reply = useReply(loads);
  const keyboard = useKeyboardRoom();
  const failed = <FailedNote state={loads} />;

  return (
    <View style={[styles.screen, { paddingBottom: keyboard }]}>
      <SocialPage
        kind={kind}
        action={
          <AccentButton
            kind={kind}
            outlined
            title={t('community.social.openPost')}
            onPress={() => id && router.navigate({ pathname: '/community-post-detail', params: { id } })}
          />
        }
        onRefresh={renew}
        loading={post.loading || replies.loading}
        footer={
          <ReplyBar
            reply={reply}
            label={t('community.social.detail.replyPlaceholder')}
            color={reply.sending ? '#334155' : socialKindMeta[kind].accent}
            onColor={reply.sending ? theme.text : theme.background}
            size={48}
            style={[styles.bar, { paddingBottom: bottom + 12 }]}
            fieldStyle={styles.field}
          />
        }
      >
        <KindHero kind={kind} />
        {post.data ? (
          <>
            {replies.data && failed}
            <Post post={post.data} kind={kind} />
            <Text variant="heading" role="heading" style={styles.heading}>
              {t('community.social.detail.comments')}
            </Text>
            {!replies.data && failed}
            {replies.loading && !replies.data && <Loading color={socialKindMeta[kind].accent} />}
            {replies.data?.map((comment) => <Comment key={comment.id} comment={comment} />)}
            {replies.data?.length === 0 && (
              <Text variant="secondary" style={styles.none}>
                {t('community.social.detail.emptyComments')}
              </Text>
            )}
          </>
        ) : isGone ? (
          <HintCard
            picture="refresh"
            text={t('community.social.detail.notFound')}
            action={{ title: t('common.retry'), onPress: renew }}
          />
        ) : (
          <LoadState state={{ ...post, reload: renew }} text={t('community.social.detail.loading')} kind={kind} />
        )}
      </SocialPage>
    </View>
  );
}

function Post({ post, kind }: { post: CommunityPost; kind: SocialKind }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const kindTitle = t(`community.social.kinds.${kind}.title`);
  const title = getCardTitle(post, kindTitle);
  const pictures = post.images?.filter(({ url }) => url) ?? [];
  const time = useAge(() => formatRelativeTime(post.create_time || NaN));
  return (
    <Card kind={kind} bar={48}>
      <View style={styles.head}>
        <AuthorRow of={post} time={time} size={48} leads="with arrow" />
        <KindChip kind={kind} title={kindTitle} />
      </View>
      <Text variant="title" style={styles.title}>
        {title}
      </Text>
      {!!post.body && post.body.trim() !== title && <Text style={styles.body}>{post.body}</Text>}
      {pictures.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.strip}
          contentContainerStyle={styles.pictures}
        >
          {pictures.map(({ url }, place) => (
            <Image
              key={place}
              source={url}
              accessibilityLabel={t('community.photo', { number: place + 1, count: pictures.length })}
              contentFit="cover"
              style={styles.picture}
            />
          ))}
        </ScrollView>
      )}
      <Counts stats={post.stats} />
    </Card>
  );
}

function Comment({ comment }: { comment: CommunityComment }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const name = comment.author || t('community.social.profile.defaultName');
  const time = useAge(() => formatRelativeTime(comment.create_time || NaN));
  return (
    <Pressable label={[name, comment.body].filter(Boolean).join(': ')} onPress={() => openAuthor(comment)} style={styles.comment}>
      <AuthorRow of={comment} time={time} size={38} />
      <Text style={styles.body}>{comment.body}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { marginTop: 12 },
  body: { marginTop: 4, color: '#e9edf3', fontSize: 15, lineHeight: 23 },
  /** Runs to the card's edges, so that the next picture can be seen coming. */
  strip: { marginTop: 16, marginHorizontal: -15, flexGrow: 0 },
  pictures: { gap: 10, paddingHorizontal: 15 },
  picture: { width: 196, height: 196, borderRadius: 12, backgroundColor: theme.fill },
  heading: { marginTop: 12 },
  none: { paddingVertical: 24, textAlign: 'center' },
  comment: { padding: 15, borderRadius: 16, gap: 4, backgroundColor: theme.card },
  bar: {
    gap: 10,
    paddingTop: 10,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
    backgroundColor: '#0c1727',
  },
  field: { minHeight: 48, paddingHorizontal: 18, borderRadius: 24, justifyContent: 'center', backgroundColor: theme.fill },
}));
