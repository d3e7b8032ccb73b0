import { use, useLayoutEffect, useRef, type CSSProperties, type TouchEvent } from 'react';
import { ActivityIndicator } from 'react-native';
import { RefreshContext, ScrollContext } from './pager-state';
import type { PageScrollProps } from './week-page';

/** How far the page is pulled down to load the table anew. */
const PULL = 80;

/** How long a page stands still to count as at rest. */
const REST_DELAY = 120;

export function PageScroll({ week, bottomSpace, children }: PageScrollProps) {
  const refreshing = use(RefreshContext);
  const shared = use(ScrollContext);
  const page = useRef<HTMLDivElement>(null);
  const moving = useRef<ReturnType<typeof setTimeout>>(undefined);
  const pulledFrom = useRef<{ x: number; y: number }>(undefined);

  useLayoutEffect(() => {
    const moveTo = (y: number) => void (page.current!.scrollTop = y);
    if (shared.get()) moveTo(shared.get());
    return shared.join(moveTo);
  }, [shared]);

  function endPull(event: TouchEvent) {
    const { clientX, clientY } = event.changedTouches[0];
    const from = event.defaultPrevented ? undefined : pulledFrom.current;
    const isPulled = from && clientY - from.y > PULL && clientY - from.y > 2 * Math.abs(clientX - from.x);
    if (isPulled && page.current!.scrollTop <= 0) refreshing.refresh(week);
  }

  return (
    <div
      ref={page}
      style={scroller}
      onScroll={({ currentTarget }) => {
        clearTimeout(moving.current);
        moving.current = setTimeout(() => shared.rest(currentTarget.scrollTop), REST_DELAY);
      }}
      onTouchStart={({ touches, currentTarget }) => {
        const { clientX, clientY } = touches[0];
        pulledFrom.current = currentTarget.scrollTop <= 0 ? { x: clientX, y: clientY } : undefined;
      }}
      onTouchEnd={endPull}
    >
      {refreshing.week === week && <ActivityIndicator style={{ paddingVertical: 12 }} />}
      {children}
      <div style={{ height: bottomSpace }} />
    </div>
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
