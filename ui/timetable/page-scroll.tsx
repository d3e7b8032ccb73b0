import { use, useEffect, useRef, useState } from 'react';
import { ScrollView, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { RefreshContext, ScrollContext } from './pager-state';
import type { PageScrollProps } from './week-page';

/** Scrolls one week up and down, and the others with it; pulled down at the top, it loads the table anew. */
export function PageScroll({ week, bottomSpace, children }: PageScrollProps) {
  const refreshing = use(RefreshContext);
  const shared = use(ScrollContext);
  const page = useRef<ScrollView>(null);
  /** Stays as it was: told of another place, the phone would jump there under the finger. */
  const [start] = useState(() => ({ x: 0, y: shared.get() }));

  useEffect(() => shared.join(week, (y) => page.current?.scrollTo({ y, animated: false })), [shared, week]);

  const rest = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => shared.rest(week, nativeEvent.contentOffset.y);
  return (
    <ScrollView
      ref={page}
      contentOffset={start}
      contentContainerStyle={{ paddingBottom: bottomSpace }}
      // A week that gets shorter behind another page stays where it was, beyond its new end.
      onContentSizeChange={() => requestAnimationFrame(() => page.current?.scrollTo({ y: shared.get(), animated: false }))}
      // Android says so after every touch, also when the page doesn't run on.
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
