import { router } from 'expo-router';
import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import type { UserProfile } from '@/api/user';
import { AuthorRow } from '@/ui/community/author-row';
import { KindChip, useKindShade } from '@/ui/community/kind-chip';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import type { ScreenLoad } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import {
  filterPostsBySocialKind,
  getCardTitle,
  getPostSocialKind,
  getSocialPostMeta,
  isPostOwnedByUser,
  SOCIAL_KINDS,
  socialKindMeta,
  type SocialKind,
} from '@/utils/community/social-posts';
import { AccentButton } from './accent-button';
import { Card } from './card';
import { LoadState } from './load-state';
import { openPost } from './open-post';

interface Posts extends ScreenLoad {
  data?: CommunityPost[];
}

/** The student's own posts by kind, three of each. */
export function Published({ own }: { own: Posts }) {
  const { t } = useLanguage();
  const styles = useStyles();
  if (!own.data) return <LoadState state={own} text={t('community.social.mine.loading')} />;
  if (!own.data.length) {
    return (
      <View style={styles.empty}>
        <Text variant="secondary">{t('community.social.mine.emptyPublished')}</Text>
        <AccentButton
          kind="buddy"
          icon="add"
          title={t('community.social.publish')}
          onPress={() => router.navigate('/community-compose')}
        />
      </View>
    );
  }
  const posts = own.data;
  return SOCIAL_KINDS.map((kind) => <Group key={kind} kind={kind} posts={filterPostsBySocialKind(posts, kind)} />);
}

function Group({ kind, posts }: { kind: SocialKind; posts: CommunityPost[] }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const shade = useKindShade(kind);
  if (!posts.length) return null;
  const { accent, lightAccent } = socialKindMeta[kind];
  const kindTitle = t(`community.social.kinds.${kind}.title`);
  return (
    <Card kind={kind} bar={24}>
      <View style={styles.head}>
        <Text variant="heading" role="heading">
          {kindTitle}
        </Text>
        <View style={[styles.badge, { backgroundColor: lightAccent }]}>
          <Text style={[styles.number, { color: shade }]}>{posts.length}</Text>
        </View>
      </View>
      {posts.slice(0, 3).map((post) => {
        const title = getCardTitle(post, kindTitle);
        return (
          <Pressable key={post.id} label={title} onPress={() => openPost(post, kind)} style={styles.row}>
            <View style={[styles.dot, { backgroundColor: accent }]} />
            <View style={styles.texts}>
              <Text variant="label" numberOfLines={1}>
                {title}
              </Text>
              <Text variant="caption" numberOfLines={1}>
                {getSocialPostMeta(post)}
              </Text>
            </View>
            <Icon name="chevron-forward" size={16} color="textHint" />
          </Pressable>
        );
      })}
    </Card>
  );
}

/** Posts of others. Until it is known who the student is, their own can't be told from them. */
export function Joinable({ feed, user }: { feed: Posts; user: UserProfile | null | undefined }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const isKnown = feed.data && user !== undefined;
  if (!isKnown) return <LoadState state={{ ...feed, loading: feed.loading || !feed.error }} text={t('community.social.mine.loading')} />;

  const posts = feed.data!.filter((post) => !isPostOwnedByUser(post, user)).slice(0, 12);
  if (!posts.length) {
    return (
      <View style={styles.empty}>
        <Text variant="secondary">{t('community.social.mine.emptyOngoing')}</Text>
      </View>
    );
  }
  return posts.map((post, place) => <JoinableCard key={post.id} post={post} kind={getPostSocialKind(post, place)} />);
}

function JoinableCard({ post, kind }: { post: CommunityPost; kind: SocialKind }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const kindTitle = t(`community.social.kinds.${kind}.title`);
  const title = getCardTitle(post, kindTitle);
  return (
    <Card kind={kind} bar={24}>
      <Pressable label={title} onPress={() => openPost(post, kind)} style={styles.joinable}>
        <View style={styles.state}>
          <KindChip kind={kind} title={kindTitle} />
          <Text variant="caption">{t('community.home.ongoingStatus')}</Text>
        </View>
        <Text variant="heading">{title}</Text>
      </Pressable>
      <AuthorRow of={post} size={34} leads="with arrow" />
    </Card>
  );
}

const useStyles = makeStyles((theme) => ({
  empty: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 4 },
  badge: { minWidth: 24, height: 24, paddingHorizontal: 6, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  number: { fontSize: 13, lineHeight: 18, fontWeight: '600' },
  row: {
    minHeight: 56,
    paddingVertical: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  texts: { flex: 1 },
  joinable: { gap: 8, marginBottom: 8 },
  state: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
}));
