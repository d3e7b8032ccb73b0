import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { FlatList, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ThemeItem } from '@/api/themes';
import { cardHeight, ThemeCard } from '@/ui/appearance/theme-card';
import { useSkinStore } from '@/ui/appearance/use-skin-store';
import { Button } from '@/ui/controls/button';
import { HintCard } from '@/ui/controls/hint-card';
import { tellPlace } from '@/ui/controls/list-place';
import { Loading } from '@/ui/controls/loading';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { Screen } from '@/ui/controls/screen';
import { SearchField } from '@/ui/controls/search-field';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { searchThemes } from '@/utils/appearance/theme-look';

const GAP = 12;
const WIDEST = 720;

/** Every look on offer for the timetable. */
export default function SkinStorePage() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const store = useSkinStore();
  const [search, setSearch] = useState('');
  const { tableId } = useLocalSearchParams<{ tableId?: string }>();
  /** The second of two quick taps leads to where one already is. */
  const open = ({ _id }: ThemeItem) => router.navigate({ pathname: '/skin-detail', params: { id: _id, tableId } });

  const cardWidth = (Math.min(window.width, WIDEST) - 3 * GAP) / 2;
  const rowHeight = cardHeight(cardWidth);
  const shown = searchThemes(store.themes, search, currentLanguage);
  const isKnown = store.themes.length > 0;

  const head = (
    <View style={styles.head}>
      <SearchField text={search} onChange={setSearch} label={`${t('common.search')}...`} />
      <View>
        <Text variant="title" role="heading">
          {t('schedule.skinStore.featured')}
        </Text>
        <Text variant="secondary">{t('schedule.skinStore.totalSkins', { count: shown.length })}</Text>
      </View>
    </View>
  );

  return (
    <Screen soft scroll={false} title={t('schedule.skinStore.title')}>
      <FlatList
        data={shown}
        onLayout={tellPlace}
        numColumns={2}
        keyExtractor={({ _id }) => _id}
        renderItem={({ item }) => <ThemeCard theme={item} width={cardWidth} onOpen={open} />}
        // Whoever scrolls at once finds the whole store, not only what is drawn of it so far.
        getItemLayout={(_, index) => ({ length: rowHeight, offset: (rowHeight + GAP) * index, index })}
        // Rows of two. One at a time, so that a finger never waits for them.
        initialNumToRender={4}
        maxToRenderPerBatch={1}
        windowSize={5}
        updateCellsBatchingPeriod={40}
        removeClippedSubviews
        keyboardShouldPersistTaps="handled"
        style={styles.list}
        columnWrapperStyle={styles.row}
        contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
        refreshControl={<PullToRefresh loading={store.loading} onRefresh={store.reload} />}
        ListHeaderComponent={isKnown ? head : null}
        ListEmptyComponent={
          store.isWaiting ? (
            <Loading />
          ) : store.hasFailed ? (
            <HintCard
              picture="color-palette-outline"
              text={t('schedule.skinStore.loadFailed')}
              action={{ title: t('common.retry'), onPress: store.reload }}
            />
          ) : (
            <HintCard picture="color-palette-outline" text={t(search ? 'common.noResults' : 'common.noData')} />
          )
        }
        ListFooterComponent={
          store.more && !search.trim() ? (
            <Button
              variant="secondary"
              title={t(store.more.loading ? 'common.loading' : 'schedule.skinStore.moreWallpapers')}
              disabled={store.more.loading}
              onPress={store.more.load}
              style={styles.more}
            />
          ) : null
        }
      />
    </Screen>
  );
}

const useStyles = makeStyles(() => ({
  list: { flex: 1 },
  content: { flexGrow: 1, width: '100%', maxWidth: WIDEST, alignSelf: 'center', paddingHorizontal: GAP, rowGap: GAP },
  row: { gap: GAP },
  head: { gap: 16, paddingTop: 4 },
  more: { alignSelf: 'center', minWidth: 200 },
}));
