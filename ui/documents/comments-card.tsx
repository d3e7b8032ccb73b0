import { View } from 'react-native';
import { normalizeDocumentId, type DocumentComment } from '@/api/documents';
import { UserAvatar } from '@/ui/controls/avatar';
import { Button } from '@/ui/controls/button';
import { Loading } from '@/ui/controls/loading';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAge } from '@/ui/shell/use-age';
import { formatRelativeTime } from '@/utils/documents/display';
import type { useComments } from './use-comments';

export function CommentsCard({ comments }: { comments: ReturnType<typeof useComments> }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { data, loading, reload, loadingMore, loadMore } = comments;
  return (
    <View style={styles.card}>
      <Text variant="heading" role="heading">
        {t('documents.comments') + (data ? ` (${data.count})` : '')}
      </Text>
      {data?.list.map((comment) => <CommentRow key={normalizeDocumentId(comment._id)} comment={comment} />)}
      {data?.list.length === 0 && <Text variant="secondary">{t('documents.noComments')}</Text>}
      {data?.hasMore && (
        <Button
          variant="ghost"
          size="small"
          title={t('documents.loadMoreComments')}
          busy={loadingMore}
          onPress={loadMore}
        />
      )}
      {!data && loading && <Loading />}
      {!data && !loading && (
        <View style={styles.failed}>
          <Text variant="secondary">{t('common.loadFailed')}</Text>
          <Button variant="ghost" size="small" title={t('common.retry')} onPress={reload} />
        </View>
      )}
    </View>
  );
}

function CommentRow({ comment }: { comment: DocumentComment }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { author_nickname, author_avatar, author_school_name, content, create_time } = comment;
  const age = useAge(() => formatRelativeTime(create_time, t));
  return (
    <View style={styles.row}>
      <UserAvatar avatar={author_avatar} nickname={author_nickname} />
      <View style={styles.texts}>
        <View style={styles.author}>
          <Text style={styles.name}>{author_nickname || t('common.unknown')}</Text>
          {!!author_school_name && <Text style={styles.school}>{author_school_name}</Text>}
        </View>
        <Text selectable style={styles.content}>
          {content}
        </Text>
        <Text variant="caption">{age}</Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 14, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  failed: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  row: { flexDirection: 'row', gap: 12 },
  texts: { flex: 1, gap: 4 },
  author: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, fontSize: 14, lineHeight: 20, fontWeight: '600' },
  school: {
    flexShrink: 1,
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 6,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 16,
    color: theme.textSecondary,
    backgroundColor: theme.fill,
  },
  content: { fontSize: 15, lineHeight: 22 },
}));
