import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import { KindChip } from '@/ui/community/kind-chip';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { getCardExcerpt, getCardTitle, getSocialPostMeta, type SocialKind } from '@/utils/community/social-posts';
import { Card } from './card';
import { openPost } from './open-post';

/** A post on its author's own page. */
export function AuthorPost({ post, kind }: { post: CommunityPost; kind: SocialKind }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const kindTitle = t(`community.social.kinds.${kind}.title`);
  const title = getCardTitle(post, kindTitle);
  const hasText = post.body || post.content;
  const excerpt = hasText ? getCardExcerpt(post, title) : t('community.social.profile.defaultPostExcerpt');
  return (
    <Pressable label={excerpt ? `${title}, ${excerpt}` : title} onPress={() => openPost(post, kind)}>
      <Card kind={kind} framed>
        <View style={styles.head}>
          <Text variant="heading" style={styles.title}>
            {title}
          </Text>
          <KindChip kind={kind} title={kindTitle} />
        </View>
        <Text variant="caption">{getSocialPostMeta(post)}</Text>
        {excerpt && (
          <Text variant="secondary" style={styles.excerpt}>
            {excerpt}
          </Text>
        )}
      </Card>
    </Pressable>
  );
}

const useStyles = makeStyles(() => ({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  title: { flex: 1, minWidth: 0 },
  excerpt: { marginTop: 8 },
}));
