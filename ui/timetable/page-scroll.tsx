import { use, useEffect, useRef } from 'react';
import { ScrollView, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { RefreshContext, ScrollContext } from './pager-state';
import type { PageScrollProps } from './week-page';

/** Scrolls one week up and down, and the others with it; pulled down at the top, it loads the table anew. */
export function PageScroll({ week, bottomSpace, children }: PageScrollProps) {
  const refreshing = use(RefreshContext);
  const shared = use(ScrollContext);
  const page = useRef<ScrollView>(null);

  useEffect(() => shared.join((y) => page.current?.scrollTo({ y, animated: false })), [shared]);

  const rest = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => shared.rest(nativeEvent.contentOffset.y);
  return (
    <ScrollView
      ref={page}
      contentOffset={{ x: 0, y: shared.get() }}
      contentContainerStyle={{ paddingBottom: bottomSpace }}
      onScrollEndDrag={rest}
      onMomentumScrollEnd={rest}
      showsVerticalScrollIndicator={false}
      directionalLockEnabled
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      refreshControl={
        <PullToRefresh loading={refreshing.week === week} onRefresh={() => refreshing.refresh(week)} />
      }
    >
      {children}
    </ScrollView>
  );
}
