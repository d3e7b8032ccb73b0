import { View } from 'react-native';
import type { CommunityComment } from '@/api/community';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAge } from '@/ui/shell/use-age';
import { formatCompactCount } from '@/utils/community/compact-count';
import { formatRelativeTime } from '@/utils/shell/relative-time';
import { AuthorLines } from './author-row';

export function ReplyCard({ reply }: { reply: CommunityComment }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { create_time, likes = 0 } = reply;
  const time = useAge(() => (create_time ? formatRelativeTime(create_time, { short: true }) : ''));
  return (
    <View style={styles.row}>
      <UserAvatar avatar={reply.avatar} nickname={reply.author} size={40} />
      <View style={styles.card}>
        <View style={styles.head}>
          <AuthorLines of={reply} time={time || undefined} />
          <Icon name="heart-outline" size={16} color="textSecondary" />
          <Text variant="secondary" aria-label={t('community.social.stats.likes', { count: likes })}>
            {formatCompactCount(likes, currentLanguage)}
          </Text>
        </View>
        <Text style={styles.body}>{reply.body}</Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { flexDirection: 'row', gap: 10 },
  card: { flex: 1, padding: 14, borderRadius: 16, gap: 4, backgroundColor: theme.card },
  head: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  body: { fontSize: 15, lineHeight: 23 },
}));
