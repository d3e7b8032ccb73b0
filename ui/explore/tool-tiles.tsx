import { useNavigation } from 'expo-router';
import { ActivityIndicator, View } from 'react-native';
import type { ExploreItem } from '@/api/explore';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useFont } from '@/ui/providers/font';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { explore, toggleFavorite } from '@/utils/explore/explore';
import { runExploreAction } from '@/utils/explore/run-action';
import { useBusy } from '@/utils/shell/use-busy';
import { ToolIcon } from './tool-icon';

export function ToolTiles({ items }: { items: ExploreItem[] }) {
  const styles = useStyles();
  return (
    <View style={styles.grid}>
      {items.map((item) => (
        <ToolTile key={item.id} item={item} />
      ))}
    </View>
  );
}

function ToolTile({ item }: { item: ExploreItem }) {
  const { t, currentLanguage } = useLanguage();
  const { fontFamily } = useFont();
  const styles = useStyles();
  const navigation = useNavigation();
  const [isRunning, whileRunning] = useBusy();
  const isFavorite = explore.useValue(({ favorites }) => favorites.includes(item.id));
  /** For its site. Any other tool opens at once, and its sign would only flicker. */
  const isWaiting = isRunning && item.action?.appendAuthContext === true;
  const title = resolveRemoteText(item.title, currentLanguage);
  const description = resolveRemoteText(item.description, currentLanguage);

  return (
    <View style={styles.place}>
      <Pressable
        label={description ? `${title}, ${description}` : title}
        aria-busy={isWaiting}
        style={styles.tile}
        onPress={() => whileRunning(() => runExploreAction(item, currentLanguage, navigation.isFocused))}
      >
        {isWaiting ? (
          <View style={styles.block}>
            <ActivityIndicator color="#1677FF" />
          </View>
        ) : (
          <ToolIcon name={item.icon} color={item.color || '#1677FF'} />
        )}
        <View>
          <Text numberOfLines={2} style={[styles.name, !!fontFamily && styles.plain]}>
            {title}
          </Text>
          {description && (
            <Text numberOfLines={2} style={styles.description}>
              {description}
            </Text>
          )}
        </View>
        {item.is_user_provided && !item.is_advanced && (
          <View style={styles.badge}>
            <Text style={styles.badgeText}>{t('explore.userBadge')}</Text>
          </View>
        )}
      </Pressable>
      <Pressable
        label={`${t('explore.favorites')}, ${title}`}
        role="checkbox"
        checked={isFavorite}
        style={styles.star}
        onPress={() => toggleFavorite(item.id)}
      >
        <Icon name={isFavorite ? 'star' : 'star-outline'} size={20} color={isFavorite ? '#f5a623' : 'textHint'} />
      </Pressable>
    </View>
  );
}

/** In place of tools that aren't there: as high as two rows of them. */
export function EmptyTile({ icon, title, hint }: { icon: string; title: string; hint?: string }) {
  const styles = useStyles();
  return (
    <View style={[styles.tile, styles.empty]}>
      <ToolIcon name={icon} />
      <Text variant="heading" style={styles.centred}>
        {title}
      </Text>
      {hint && (
        <Text variant="secondary" style={styles.centred}>
          {hint}
        </Text>
      )}
    </View>
  );
}

/** Keeps the place of the first tools until they are known. */
export function TilePlaceholders() {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.grid} role="status" aria-label={t('common.loading')}>
      {Array.from({ length: 6 }, (_, place) => (
        <View key={place} style={styles.place}>
          <View style={styles.tile}>
            <View style={styles.block} />
            <View style={[styles.bar, { width: '70%' }]} />
            <View style={[styles.bar, { width: '90%' }]} />
          </View>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -7, rowGap: 14 },
  /** Two columns, one in a very narrow window. A browser's scroll bar leaves less room than the window has. */
  place: { width: '50%', minWidth: 147, paddingHorizontal: 7 },
  tile: { flexGrow: 1, minHeight: 132, padding: 14, gap: 10, borderRadius: 16, backgroundColor: theme.card },
  name: { fontSize: 15, lineHeight: 21, fontWeight: '600' },
  plain: { fontWeight: '400' },
  description: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  badge: { alignSelf: 'flex-start', paddingHorizontal: 8, borderRadius: 10, backgroundColor: theme.successSoft },
  badgeText: { fontSize: 11, lineHeight: 20, fontWeight: '600', color: theme.success },
  star: {
    position: 'absolute',
    top: 0,
    right: 7,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
  empty: { minHeight: 278, alignItems: 'center', justifyContent: 'center' },
  centred: { textAlign: 'center', maxWidth: 280 },
  block: { width: 48, height: 48, borderRadius: 14, justifyContent: 'center', backgroundColor: theme.fill },
  bar: { height: 12, borderRadius: 6, backgroundColor: theme.fill },
}));
