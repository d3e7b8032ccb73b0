import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, type CSSProperties } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { useLanguage } from '@/ui/providers/language';
import { afterPaint } from '@/utils/shell/after-paint';
import { DAY_HEADER_HEIGHT } from './day-header';
import { PlainView, usePlainFont } from './plain';
import type { WeekStripProps } from './week-pager';

/** The browser slides the weeks by itself, like any scrolled content, and rests on whole ones. */
export function WeekStrip({ week, weeks, onWeekChange, renderWeek, color, shownStyle }: WeekStripProps) {
  const { t } = useLanguage();
  const font = usePlainFont();
  const strip = useRef<HTMLDivElement>(null);
  /** The week that the strip stands on; while it moves, the nearest one. */
  const seen = useRef(0);
  const width = useRef(0);

  const standOn = (next: number) => {
    seen.current = next;
    width.current = strip.current!.clientWidth;
    strip.current!.scrollLeft = (next - 1) * width.current;
  };
  useLayoutEffect(() => {
    if (seen.current !== week) standOn(week);
  }, [week]);
  useEffect(() => {
    // Behind another page the strip has no width. It turns neither to another week there, nor with its window.
    const watch = new ResizeObserver(() => strip.current!.clientWidth !== width.current && standOn(seen.current));
    watch.observe(strip.current!);
    return () => watch.disconnect();
  }, []);

  // Keyboards and screen readers find only the week that is seen. They can wait until it is painted.
  useEffect(
    () => afterPaint(() => [...strip.current!.children].forEach((one, at) => ((one as HTMLElement).inert = at + 1 !== week))),
    [week],
  );

  /** For students without a touch screen: the week is there at once, and a short slide tells where it came from. */
  function turn(by: 1 | -1) {
    const next = seen.current + by;
    if (next < 1 || next > weeks) return;
    standOn(next);
    const tell = () => onWeekChange(seen.current);
    // A neighbour is drawn already. It is painted first, then the title follows.
    if (strip.current!.children[next - 1].hasChildNodes()) afterPaint(tell);
    else tell();
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    const from = { transform: `translateX(${by * 32}px)`, opacity: 0.4 };
    strip.current!.animate([from, {}], { duration: 180, easing: 'ease-out' });
  }

  const turnByKey = useEffectEvent((event: KeyboardEvent) => {
    const by = event.key === 'ArrowRight' ? 1 : event.key === 'ArrowLeft' ? -1 : undefined;
    // Whatever has a use for the arrows of its own keeps them.
    if (!by || event.defaultPrevented || event.altKey || event.ctrlKey || event.metaKey) return;
    if ((event.target as Element).closest('input, textarea, [role=dialog], [role=spinbutton]')) return;
    event.preventDefault();
    turn(by);
  });
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    const onKey = (event: KeyboardEvent) => turnByKey(event);
    addEventListener('keydown', onKey);
    return () => removeEventListener('keydown', onKey);
  }, [isFocused]);

  const turnButton = (by: 1 | -1) => {
    const isLast = week + by < 1 || week + by > weeks;
    const label = t(by > 0 ? 'schedule.nextWeek' : 'schedule.previousWeek');
    return (
      <Pressable
        testID={by > 0 ? 'next-week' : 'previous-week'}
        label={isLast ? label : `${label}: ${t('schedule.week', { week: week + by })}`}
        disabled={isLast}
        onPress={() => turn(by)}
        style={[styles.turn, by > 0 ? styles.next : styles.previous, isLast && styles.last]}
      >
        <Icon name={by > 0 ? 'chevron-forward' : 'chevron-back'} size={14} color={color} />
      </Pressable>
    );
  };

  const styleOf = (distance: number) =>
    distance === 0 ? { ...slot, ...shownStyle } : Math.abs(distance) === 1 ? slot : farSlot;

  return (
    <PlainView style={[styles.frame, font]}>
      <div
        ref={strip}
        style={scroller}
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) => {
          const passing = Math.round(scrollLeft / clientWidth) + 1;
          // At another width it isn't the student who moves it.
          if (passing === seen.current || clientWidth !== width.current) return;
          seen.current = passing;
          onWeekChange(passing);
        }}
      >
        {Array.from({ length: weeks }, (_, index) => (
          <div key={index} style={styleOf(index + 1 - week)}>
            {renderWeek(index + 1)}
          </div>
        ))}
      </div>
      {turnButton(-1)}
      {turnButton(1)}
    </PlainView>
  );
}

const scroller: CSSProperties = {
  display: 'flex',
  flex: 1,
  minHeight: 0,
  overflowX: 'auto',
  overflowY: 'hidden',
  overscrollBehaviorX: 'contain',
  scrollSnapType: 'x mandatory',
  scrollbarWidth: 'none',
};

/** A week's size doesn't depend on what it holds, so drawing one week lays out no other. */
const slot: CSSProperties = {
  display: 'flex',
  flex: 'none',
  width: '100%',
  contain: 'strict',
  scrollSnapAlign: 'start',
  scrollSnapStop: 'always',
};

/** One swipe doesn't reach it: it is laid out already, but a turn has less to paint. */
const farSlot: CSSProperties = { ...slot, visibility: 'hidden' };

const styles = StyleSheet.create({
  frame: { flex: 1, position: 'relative' },
  turn: {
    position: 'absolute',
    top: 0,
    width: 44,
    height: DAY_HEADER_HEIGHT,
    paddingHorizontal: 2,
    justifyContent: 'center',
    // They reach over the header's texts, which a forced button colour would cover.
    forcedColorAdjust: 'none',
  } as ViewStyle,
  previous: { left: 0, alignItems: 'flex-start' },
  next: { right: 0, alignItems: 'flex-end' },
  last: { opacity: 0.25 },
});
