import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';

interface CardProps {
  kind: SocialKind;
  /** The height of the accent at its left edge. */
  bar?: number;
  /** An edge in the kind's colour. */
  framed?: boolean;
  children: ReactNode;
}

export function Card({ kind, bar, framed = false, children }: CardProps) {
  const styles = useStyles();
  const { accent, lightAccent } = socialKindMeta[kind];
  return (
    <View style={[styles.card, { borderColor: framed ? lightAccent : 'transparent' }]}>
      {bar && <View style={[styles.bar, { height: bar, backgroundColor: accent }]} />}
      {children}
    </View>
  );
}

/** Likes, replies and views in full, however many. */
export function Counts({ stats = {} }: Pick<CommunityPost, 'stats'>) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.counts}>
      {(['likes', 'comments', 'views'] as const).map((name) => (
        <Text key={name} style={styles.count}>
          {t(`community.social.stats.${name}`, { count: stats[name] ?? 0 })}
        </Text>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { padding: 15, borderRadius: 16, borderWidth: 1, backgroundColor: theme.card },
  bar: { position: 'absolute', left: -1, top: 15, width: 4, borderTopRightRadius: 4, borderBottomRightRadius: 4 },
  counts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12 },
  count: {
    minHeight: 26,
    paddingHorizontal: 11,
    paddingVertical: 5,
    borderRadius: 13,
    overflow: 'hidden',
    color: theme.textSecondary,
    backgroundColor: theme.fill,
    fontSize: 12,
    lineHeight: 16,
  },
}));
