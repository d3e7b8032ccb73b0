import { memo } from 'react';
import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import { AuthorRow } from '@/ui/community/author-row';
import { KindChip } from '@/ui/community/kind-chip';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAge } from '@/ui/shell/use-age';
import { getCardExcerpt, getCardTitle, type SocialKind } from '@/utils/community/social-posts';
import { formatRelativeTime } from '@/utils/shell/relative-time';
import { Card, Counts } from './card';
import { openPost } from './open-post';

/** A post in the list of its kind: the upper row leads to its author, the rest to the post. */
export const PostCard = memo(function PostCard({ post, kind }: { post: CommunityPost; kind: SocialKind }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const kindTitle = t(`community.social.kinds.${kind}.title`);
  const title = getCardTitle(post, kindTitle);
  const excerpt = getCardExcerpt(post, title);
  const time = useAge(() => formatRelativeTime(post.create_time || NaN, { countsFirstMinute: true }));

  return (
    <Card kind={kind} bar={42} framed>
      <View style={styles.head}>
        <AuthorRow of={post} time={time} size={42} leads="with arrow" />
        <KindChip kind={kind} title={kindTitle} />
      </View>
      <Pressable label={excerpt ? `${title}, ${excerpt}` : title} onPress={() => openPost(post, kind)} style={styles.body}>
        <Text variant="heading">{title}</Text>
        {excerpt && (
          <Text variant="secondary" numberOfLines={4}>
            {excerpt}
          </Text>
        )}
        <Counts stats={post.stats} />
      </Pressable>
    </Card>
  );
});

const useStyles = makeStyles(() => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  body: { marginTop: 12, gap: 2 },
}));
