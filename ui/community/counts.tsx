import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

const ICONS = { likes: 'heart-outline', comments: 'chatbubble-outline', views: 'eye-outline' } as const;

/** Likes, replies and views, small below a card. */
export function Counts({ stats = {} }: Pick<CommunityPost, 'stats'>) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.counts}>
      {(['likes', 'comments', 'views'] as const).map((name) => (
        <View key={name} style={styles.count}>
          <Icon name={ICONS[name]} size={16} color="textHint" />
          <Text style={styles.number} aria-label={t(`community.social.stats.${name}`, { count: stats[name] ?? 0 })}>
            {stats[name] ?? 0}
          </Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 22, rowGap: 4 },
  count: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  number: { color: theme.textHint, fontSize: 13, lineHeight: 18 },
}));
