import { useState } from 'react';
import { View } from 'react-native';
import { documentsApi } from '@/api/documents';
import { userApi } from '@/api/user';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon } from '@/ui/controls/icon';
import { PagedList } from '@/ui/controls/paged-list';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import {
  CONTRIBUTION_TYPES,
  formatLocalTime,
  normalizeContributionLogsRes,
  toContributionLine,
  type ContributionLine,
} from '@/utils/documents/my-documents';
import { saved } from '@/utils/http/saved';
import { usePagedList } from '@/utils/shell/use-paged-list';
import { useListStyle } from './list-style';
import { toPageReply } from './page-reply';

/** How many points there are, and where they came from and went. */
export function MyPoints() {
  const { t } = useLanguage();
  const [balance, setBalance] = useState<number>();
  const lines = usePagedList(
    async (current, pageSize) => {
      const [page, profile] = await Promise.all([
        documentsApi.getContributionLogs({ current, pageSize }).then((reply) => toPageReply(reply, normalizeContributionLogsRes)),
        saved(userApi.getProfile()),
      ]);
      setBalance(profile.data?.contribution_points ?? 0);
      // An entry without an id is told apart by its place.
      const read = page.data?.map(toContributionLine).map((line, place) => ({ ...line, _id: line._id || `${current}-${place}` }));
      return { ...page, data: read };
    },
    { idOf: ({ _id }) => _id, needsAccount: true },
  );
  return (
    <PagedList
      list={lines}
      keyExtractor={({ _id }) => _id}
      renderItem={({ item }) => <PointsRow line={item} />}
      ListHeaderComponent={lines.data && balance !== undefined ? <Balance points={balance} /> : null}
      empty={<HintCard picture="sparkles" text={t('documents.noContributionLogs')} hint={t('documents.getPointsWays')} />}
      contentContainerStyle={useListStyle()}
    />
  );
}

function Balance({ points }: { points: number }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.balance}>
      <View style={styles.texts}>
        <Text variant="secondary">{t('documents.contributionPoints')}</Text>
        <Text style={styles.points}>{points}</Text>
      </View>
      <View style={styles.sign}>
        <Icon name="sparkles" size={28} color="#f59e0b" />
      </View>
    </View>
  );
}

function PointsRow({ line: { type, amount, description, create_time } }: { line: ContributionLine }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const key = CONTRIBUTION_TYPES[type];
  const tag = key && t(key);
  const time = formatLocalTime(create_time, currentLanguage);
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.headline}>
          {description || tag || '-'}
        </Text>
        <Text style={styles.quiet}>{description && tag ? `${tag}  ·  ${time}` : time}</Text>
      </View>
      <Text style={[styles.amount, amount > 0 ? styles.earned : styles.spent]}>{amount > 0 ? `+${amount}` : amount}</Text>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  balance: { flexDirection: 'row', alignItems: 'center', padding: 20, marginBottom: 12, borderRadius: 16, backgroundColor: theme.card },
  texts: { flex: 1, gap: 2 },
  points: { fontSize: 44, lineHeight: 52, fontWeight: '700', fontVariant: ['tabular-nums'] },
  sign: { width: 52, height: 52, borderRadius: 14, alignItems: 'center', justifyContent: 'center', backgroundColor: isDark ? '#40331d' : '#fef1dd' },
  row: { minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 12, marginBottom: 8, borderRadius: 16, backgroundColor: theme.card },
  headline: { fontSize: 16, lineHeight: 22 },
  quiet: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  amount: { fontSize: 20, lineHeight: 26, fontWeight: '700', fontVariant: ['tabular-nums'] },
  earned: { color: theme.success },
  spent: { color: theme.danger },
}));
