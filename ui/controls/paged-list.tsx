import { memo, type ReactElement } from 'react';
import { ActivityIndicator, FlatList, View, type CellRendererProps, type FlatListProps } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import type { PagedListLoad } from '@/utils/shell/use-paged-list';
import { Button } from './button';
import { tellPlace } from './list-place';
import { LoadHint } from './load-hint';
import { PullToRefresh } from './pull-to-refresh';

interface PagedListProps<Item>
  extends Pick<
    FlatListProps<Item>,
    | 'renderItem'
    | 'ListHeaderComponent'
    | 'contentContainerStyle'
    | 'extraData'
    | 'onScrollBeginDrag'
    | 'maxToRenderPerBatch'
    | 'windowSize'
  > {
  list: PagedListLoad<Item>;
  keyExtractor: (item: Item) => string;
  /** Said only when the server has no record. */
  empty: ReactElement | null;
  /** Whether pulling it down asks for the first page again. */
  refreshes?: boolean;
}

/** A list of `usePagedList`: its rows are drawn as they come near, and the next page is there before the end is reached. */
export function PagedList<Item>({ list, empty, refreshes = true, contentContainerStyle, ...rest }: PagedListProps<Item>) {
  const styles = useStyles();
  const { data, loading, hasMore, loadMore, reload } = list;
  return (
    <FlatList
      data={data}
      onLayout={tellPlace}
      keyboardShouldPersistTaps="handled"
      onEndReached={loadMore}
      onEndReachedThreshold={0.3}
      // In small steps, and no more than a few screens at a time: a long list stays as light as a short one.
      initialNumToRender={12}
      maxToRenderPerBatch={4}
      windowSize={5}
      CellRendererComponent={Row}
      refreshControl={refreshes ? <PullToRefresh loading={loading} onRefresh={reload} /> : undefined}
      ListEmptyComponent={data ? (hasMore ? null : empty) : <LoadHint state={list} />}
      ListFooterComponent={hasMore ? <NextPage failed={list.moreFailed} onRetry={loadMore} /> : null}
      contentContainerStyle={[contentContainerStyle, !!data?.length && styles.filled]}
      {...rest}
    />
  );
}

/** The list draws the frames of all its rows anew with each row that comes near. Those whose row says the same stay. */
const Row = memo(
  function Row({ style, onLayout, onFocusCapture, children }: CellRendererProps<any>) {
    return (
      <View style={style} onLayout={onLayout} {...{ onFocusCapture }}>
        {children}
      </View>
    );
  },
  (before, now) => {
    const [was, separatorBefore] = before.children as RowChildren;
    const [is, separator] = now.children as RowChildren;
    return (
      before.style === now.style && before.onLayout === now.onLayout && separatorBefore === separator && isSame(was, is)
    );
  },
);

type RowChildren = [row: ReactElement<object>, separator: unknown];

function isSame(before: ReactElement<object>, now: ReactElement<object>): boolean {
  const props = Object.entries(now.props);
  return (
    before.type === now.type &&
    props.length === Object.keys(before.props).length &&
    props.every(([name, value]) => Object.is(value, before.props[name as never]))
  );
}

function NextPage({ failed, onRetry }: { failed: boolean; onRetry: () => void }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.next}>
      {failed ? (
        <Button variant="secondary" size="small" title={t('common.retry')} onPress={onRetry} />
      ) : (
        <ActivityIndicator color={theme.brand} accessibilityLabel={t('common.loading')} />
      )}
    </View>
  );
}

const useStyles = makeStyles(() => ({
  /** Only rows count: content that fills a high window by itself would never be seen to end. */
  filled: { flexGrow: 0 },
  next: { height: 64, alignItems: 'center', justifyContent: 'center' },
}));
