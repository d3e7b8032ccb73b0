import type { Href } from 'expo-router';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';
import { openFromAbove } from '@/utils/shell/leave-question';
import { useKindShade } from './kind-chip';

interface CampusCardProps {
  campus: string;
  /** The student's own school, when it is known. */
  school?: string;
  /** What the plaza talks about. */
  notice: string;
}

/** The student's campus, the ways from here, and what is talked about. */
export function CampusCard({ campus, school, notice }: CampusCardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.sign} aria-hidden>
          <Text allowFontScaling={false} style={styles.initial}>
            {[...campus][0]}
          </Text>
        </View>
        <View style={styles.texts}>
          <Text variant="heading" role="heading">
            {campus}
          </Text>
          <Text variant="secondary">
            {school ? t('community.home.classmatesHere', { school }) : t('community.home.goSeePlazaChat')}
          </Text>
        </View>
        <View style={styles.pill}>
          <Text variant="secondary">{t('community.home.plaza')}</Text>
        </View>
      </View>
      <View style={styles.shortcuts}>
        <KindShortcut kind="buddy" icon="people" />
        <KindShortcut kind="need" icon="sparkles" />
        <KindShortcut kind="market" icon="cube" />
        <KindShortcut kind="topic" icon="planet" />
        <Shortcut title="community.home.publishAction" icon="create" color="onBrand" ground="brandFill" to="/community-compose" />
        <Shortcut title="community.home.myGames" icon="albums" to="/social-mine" />
        <Shortcut title="community.home.messages" icon="mail" to="/messages" />
        <Shortcut title="community.home.myProfile" icon="person-circle" to="/(tabs)/profile" />
      </View>
      <View style={styles.notice}>
        <Icon name="notifications" size={18} color="warning" />
        <Text variant="label" numberOfLines={1} style={styles.noticeText}>
          {notice}
        </Text>
      </View>
    </View>
  );
}

interface ShortcutProps {
  title: TextKey;
  icon: IconName;
  color?: string;
  ground?: string;
  to: Href;
}

function Shortcut({ title, icon, color = 'textSecondary', ground = 'fill', to }: ShortcutProps) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const backgroundColor = ground in theme ? theme[ground as keyof typeof theme] : ground;
  return (
    <Pressable label={t(title)} onPress={() => openFromAbove(to)} style={styles.shortcut}>
      <View style={[styles.tile, { backgroundColor }]}>
        <Icon name={icon} size={22} color={color} />
      </View>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.1} textBreakStrategy="balanced" style={styles.shortcutText}>
        {t(title)}
      </Text>
    </Pressable>
  );
}

function KindShortcut({ kind, icon }: { kind: SocialKind; icon: IconName }) {
  const { isDark } = useTheme();
  const shade = useKindShade(kind);
  const { accent, lightAccent } = socialKindMeta[kind];
  // Yellow alone would be lost on its own wash.
  const color = isDark || kind === 'market' ? shade : accent;
  return (
    <Shortcut
      title={`community.home.features.${kind}.title`}
      icon={icon}
      color={color}
      ground={lightAccent}
      to={{ pathname: '/social-list', params: { kind } }}
    />
  );
}

const useStyles = makeStyles((theme) => ({
  card: { borderRadius: 16, backgroundColor: theme.card },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, paddingBottom: 12 },
  sign: {
    width: 48,
    height: 48,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brandFill,
  },
  initial: { color: theme.onBrand, fontSize: 22, lineHeight: 28, fontWeight: '700' },
  texts: { flex: 1 },
  pill: { paddingHorizontal: 12, paddingVertical: 4, borderRadius: 14, backgroundColor: theme.fill },
  shortcuts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12, paddingHorizontal: 4, paddingBottom: 16 },
  /** Five to a row. A hair less than a fifth: some phones round up, and the last one would drop to the next row. */
  shortcut: { width: '19.99%', alignItems: 'center', gap: 4, paddingHorizontal: 1 },
  tile: { width: 44, height: 44, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  shortcutText: { fontSize: 12, lineHeight: 16, textAlign: 'center' },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  noticeText: { flex: 1, fontWeight: '400' },
}));
