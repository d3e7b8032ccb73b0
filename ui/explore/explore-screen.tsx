import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { resolveRemoteText } from '@/i18n/remote-text';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { SoftGround } from '@/ui/controls/soft-ground';
import { AndroidTabBlurTarget } from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { explore, loadExploreConfig, loadSchool, loadSchoolId } from '@/utils/explore/explore';
import { openEducationalSystem } from '@/utils/explore/school-system';
import { favoriteItems, isExploreItemVisible, listCategories, sectionsOf, systemsOf } from '@/utils/explore/tools';
import { useSessionNumber } from '@/utils/http/session';
import { CategoryChips } from './category-chips';
import { HidePageTip } from './hide-page-tip';
import { SystemBanner } from './system-banner';
import { SystemPicker } from './system-picker';
import { EmptyTile, TilePlaceholders, ToolTiles } from './tool-tiles';

/** The Efficiency tab: the server's tools for student life, and the way to the school's own system. */
export function ExploreScreen({ hideTopHeader = false }: { hideTopHeader?: boolean }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const top = useStableTopInset();
  const config = explore.useValue((now) => now.config);
  const loaded = explore.useValue((now) => now.loaded);
  const failed = explore.useValue((now) => now.failed);
  const favorites = explore.useValue((now) => now.favorites);
  const schoolId = explore.useValue((now) => now.schoolId);
  const isPhoneAsked = explore.useValue((now) => now.isTipClosed !== undefined);
  const session = useSessionNumber();
  const [selected, setSelected] = useState('all');
  const [refreshing, setRefreshing] = useState(false);
  const [isPicking, setPicking] = useState(false);

  const school = explore.useValue((now) => now.school);
  const systems = school?._id === schoolId ? systemsOf(school) : [];

  useEffect(() => void loadExploreConfig(), []);
  useEffect(() => void loadSchoolId(), [session]);
  useEffect(() => void loadSchool(), [schoolId, currentLanguage]);
  useFocusEffect(
    useCallback(() => {
      void loadSchoolId();
      return () => setPicking(false);
    }, []),
  );

  async function refresh() {
    setRefreshing(true);
    await Promise.all([loadExploreConfig({ isAsked: true }), loadSchool()]);
    setRefreshing(false);
  }

  const categories = listCategories(config.categories, {
    all: t('explore.all'),
    favorites: t('explore.favorites'),
  });
  const visible = config.items.filter((item) => isExploreItemVisible(item, { schoolId, systems }));
  const nameOf = (id: string) => resolveRemoteText(categories.find((one) => one.id === id)?.title, currentLanguage);
  const selectedTitle = nameOf(selected) || nameOf(categories[0].id);
  const chosen = favoriteItems(favorites, visible);
  const sections = sectionsOf(selected, categories, visible);

  function openSystems() {
    if (systems.length === 1) openEducationalSystem(systems[0], schoolId);
    else setPicking(true);
  }

  function body() {
    if (!loaded) {
      if (!failed) return <TilePlaceholders />;
      return (
        <HintCard
          picture="offline"
          text={t('common.loadFailed')}
          action={{ title: t('common.retry'), onPress: () => void refresh() }}
        />
      );
    }
    if (selected === 'favorites') {
      return (
        <View style={styles.section}>
          <SectionTitle title={selectedTitle} />
          {chosen.length ? (
            <ToolTiles items={chosen} />
          ) : (
            <EmptyTile icon="star-border" title={t('explore.noFavorites')} hint={t('explore.favoritesHintEmpty')} />
          )}
        </View>
      );
    }
    return (
      <>
        {selected === 'all' && systems.length > 0 && <SystemBanner systems={systems} onOpen={openSystems} />}
        {sections.map(({ id, items }) => (
          <View key={id} style={styles.section}>
            <SectionTitle title={nameOf(id) || selectedTitle} count={items.length} />
            <ToolTiles items={items} />
          </View>
        ))}
        {!sections.length && <EmptyTile icon="inbox" title={t('common.noData')} />}
      </>
    );
  }

  return (
    <AndroidTabBlurTarget
      currentRoute="explore"
      style={!hideTopHeader && styles.screen}
      overlayBehindTabBar={
        isPicking && (
          <SystemPicker
            systems={systems}
            onClose={() => setPicking(false)}
            onPick={(system) => {
              setPicking(false);
              openEducationalSystem(system, schoolId);
            }}
          />
        )
      }
    >
      {!hideTopHeader && <SoftGround />}
      <ScrollView
        style={styles.scroll}
        contentContainerStyle={[
          styles.content,
          { paddingTop: hideTopHeader ? 12 : top + 6, paddingBottom: Math.max(insets.bottom, 24) + 86 + 24 },
        ]}
        refreshControl={<PullToRefresh loading={refreshing} onRefresh={refresh} top={hideTopHeader ? 0 : top} />}
      >
        {!hideTopHeader && (
          <View style={styles.header}>
            <Text variant="display" role="heading">
              {t('explore.title')}
            </Text>
            <Pressable label={t('webView.reload')} disabled={refreshing} style={styles.refresh} onPress={refresh}>
              <View style={[styles.circle, refreshing && styles.still]}>
                <Icon name="refresh" size={22} />
              </View>
            </Pressable>
          </View>
        )}
        {/* A moment later the tip would push down what stands below it. */}
        {isPhoneAsked && (
          <>
            <HidePageTip />
            <CategoryChips categories={categories} selected={selected} onSelect={setSelected} />
            {body()}
          </>
        )}
      </ScrollView>
    </AndroidTabBlurTarget>
  );
}

function SectionTitle({ title, count }: { title: string; count?: number }) {
  const styles = useStyles();
  return (
    <View style={styles.title}>
      <Text variant="heading" role="heading" style={styles.titleText}>
        {title}
      </Text>
      {count !== undefined && (
        <View style={styles.count}>
          <Text style={styles.countText} maxFontSizeMultiplier={1.2}>
            {count}
          </Text>
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  screen: { backgroundColor: theme.background },
  scroll: { flex: 1 },
  content: { paddingHorizontal: 16, gap: 16, width: '100%', maxWidth: 720, alignSelf: 'center' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  refresh: { padding: 2, margin: -2 },
  circle: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isDark ? 'rgba(255,255,255,0.1)' : 'rgba(255,255,255,0.7)',
  },
  still: { opacity: 0.4 },
  section: { gap: 12 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  titleText: { flexShrink: 1 },
  count: {
    minWidth: 20,
    height: 20,
    paddingHorizontal: 6,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isDark ? theme.fill : theme.card,
  },
  countText: { fontSize: 12, lineHeight: 16, fontWeight: '600', color: isDark ? theme.textSecondary : theme.brandText },
}));
