import { ActivityIndicator, View } from 'react-native';
import { Badge } from '@/ui/controls/badge';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon } from '@/ui/controls/icon';
import { LoadHint } from '@/ui/controls/load-hint';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { readTicket, TOPICS, type SupportTopic } from '@/utils/support/forms';
import { idOf, stateOf, titleOf, type SupportRecord } from '@/utils/support/records';
import type { useRecords } from './use-records';

interface MyRecordsProps {
  topic: SupportTopic;
  records: ReturnType<typeof useRecords>;
  onOpen: (record: SupportRecord) => void;
}

/** What became of what the student has sent. */
export function MyRecords({ topic, records, onOpen }: MyRecordsProps) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { data, loading, reload } = records;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text variant="heading" role="heading" style={styles.title}>
          {t(TOPICS[topic].list)}
        </Text>
        <Pressable label={t('webView.reload')} disabled={loading} onPress={reload} style={styles.refresh}>
          {loading ? <ActivityIndicator size="small" color={theme.brand} /> : <Icon name="refresh" color="textSecondary" />}
        </Pressable>
      </View>
      {data ? (
        data.map((record) => <RecordRow key={idOf(record)} topic={topic} record={record} onPress={() => onOpen(record)} />)
      ) : (
        <View style={styles.divided}>
          <LoadHint state={records} />
        </View>
      )}
      {data?.length === 0 && (
        <View style={styles.divided}>
          <HintCard picture="empty" text={t(TOPICS[topic].emptyList)} />
        </View>
      )}
    </View>
  );
}

interface RecordRowProps {
  topic: SupportTopic;
  record: SupportRecord;
  onPress: () => void;
}

function RecordRow({ topic, record, onPress }: RecordRowProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const state = stateOf(record, t);
  const text =
    'ticket' in record
      ? readTicket(record.ticket.content, t)
      : (titleOf(record.submission) ?? t('featureSubmit.unnamed'));
  // Of a request, the school and its address: each has its line, so that neither loses its value.
  const lines = topic === 'adaptation' ? text.split('\n').slice(0, 2) : [text];
  const kind =
    'submission' in record && t(record.submission.type === 'feature' ? 'featureSubmit.tabFeature' : 'featureSubmit.tabDemand');
  return (
    <Pressable label={[state.text, text].filter(Boolean).join(', ')} onPress={onPress} style={[styles.row, styles.divided]}>
      <View style={styles.texts}>
        <View style={styles.signs}>
          <Badge {...state} />
          {kind && <Text variant="caption">{kind}</Text>}
        </View>
        <View>
          {lines.map((line, place) => (
            <Text key={place} numberOfLines={lines.length > 1 ? 1 : 2} style={styles.text}>
              {line}
            </Text>
          ))}
        </View>
      </View>
      <Icon name="chevron-forward" size={16} color="textHint" />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { paddingHorizontal: 16, borderRadius: 16, backgroundColor: theme.card },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 56, gap: 8 },
  title: { flex: 1 },
  refresh: { width: 44, height: 44, marginRight: -8, alignItems: 'center', justifyContent: 'center' },
  divided: { borderTopWidth: 1, borderTopColor: theme.separator },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 72, paddingVertical: 12 },
  texts: { flex: 1, gap: 6 },
  signs: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { fontSize: 15, lineHeight: 22 },
}));
