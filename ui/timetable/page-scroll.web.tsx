import { use, useLayoutEffect, useRef, type CSSProperties } from 'react';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { RefreshContext, ScrollContext } from './pager-state';
import type { PageScrollProps } from './week-page';

/** How long a page stands still to count as at rest. */
const REST_DELAY = 120;

export function PageScroll({ week, bottomSpace, children }: PageScrollProps) {
  const refreshing = use(RefreshContext);
  const shared = use(ScrollContext);
  const page = useRef<HTMLDivElement>(null);
  const moving = useRef<ReturnType<typeof setTimeout>>(undefined);

  useLayoutEffect(() => {
    const moveTo = (y: number) => void (page.current!.scrollTop = y);
    if (shared.get()) moveTo(shared.get());
    return shared.join(week, moveTo);
  }, [shared, week]);

  return (
    <PullToRefresh
      loading={refreshing.week === week}
      onRefresh={() => refreshing.refresh(week)}
      style={{ flex: 1, minHeight: 0 }}
    >
      <div
        ref={page}
        style={scroller}
        onScroll={({ currentTarget }) => {
          clearTimeout(moving.current);
          moving.current = setTimeout(() => shared.rest(week, currentTarget.scrollTop), REST_DELAY);
        }}
      >
        {children}
        <div style={{ height: bottomSpace }} />
      </div>
    </PullToRefresh>
  );
}

const scroller: CSSProperties = {
  flex: 1,
  minHeight: 0,
  overflowX: 'hidden',
  overflowY: 'auto',
  overscrollBehaviorY: 'contain',
  scrollbarWidth: 'none',
};
