import { Image } from 'expo-image';
import { memo } from 'react';
import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAge } from '@/ui/shell/use-age';
import { getCardExcerpt, getCardTitle, socialKindMeta, type SocialKind } from '@/utils/community/social-posts';
import { formatRelativeTime } from '@/utils/shell/relative-time';
import { openPost } from '@/ui/social/open-post';
import { AuthorRow } from './author-row';
import { Counts } from './counts';
import { KindChip } from './kind-chip';

interface FeedCardProps {
  post: CommunityPost;
  /** What the post is at the place where it is shown. */
  kind: SocialKind;
  /** The first one has more room. */
  featured: boolean;
  /** Names a post without a word. */
  campus: string;
}

/** A post on the plaza: the upper row leads to its author, the rest to the post. It draws again only when the post changes. */
export const FeedCard = memo(function FeedCard({ post, kind, featured, campus }: FeedCardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const title = getCardTitle(post, campus);
  const excerpt = getCardExcerpt(post, title);
  const picture = post.images?.[0]?.url;
  const time = useAge(() => formatRelativeTime(post.create_time || NaN, { countsFirstMinute: true }));
  return (
    <View style={styles.card}>
      <View style={[styles.bookmark, { backgroundColor: socialKindMeta[kind].accent }]} />
      <View style={styles.head}>
        <AuthorRow of={post} time={time} leads />
        <KindChip kind={kind} title={t(`community.plazaTabs.${kind}`)} />
      </View>
      <Pressable label={[title, excerpt].filter(Boolean).join(', ')} onPress={() => openPost(post, kind)} style={styles.body}>
        <Text variant="heading">{title}</Text>
        {excerpt && (
          <Text numberOfLines={featured ? 4 : 3} style={styles.excerpt}>
            {excerpt}
          </Text>
        )}
        {!!picture && (
          <Image accessibilityLabel="" source={picture} contentFit="cover" style={[styles.picture, featured && styles.featured]} />
        )}
        <View style={styles.counts}>
          <Counts stats={post.stats} />
        </View>
      </Pressable>
    </View>
  );
});

const useStyles = makeStyles((theme) => ({
  card: { padding: 16, borderRadius: 16, backgroundColor: theme.card, overflow: 'hidden' },
  bookmark: {
    position: 'absolute',
    top: 0,
    left: 16,
    width: 28,
    height: 5,
    borderBottomLeftRadius: 4,
    borderBottomRightRadius: 4,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  body: { marginTop: 10, gap: 4 },
  excerpt: { color: theme.textSecondary, fontSize: 14, lineHeight: 21 },
  picture: { height: 168, marginTop: 8, borderRadius: 12, backgroundColor: theme.fill },
  featured: { height: 220 },
  counts: { marginTop: 8 },
}));
