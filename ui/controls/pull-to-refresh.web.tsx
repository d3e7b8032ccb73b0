import { useRef, type TouchEvent } from 'react';
import { ActivityIndicator, View, type ViewProps } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Icon } from './icon';
import { useRefreshing, type Refreshing } from './use-refreshing';

/** How far the page is pulled down to load anew. */
const PULL = 80;

/** Whether nothing under the finger can be scrolled back. A sheet that the page has opened tells of its touches, too, but isn't in it. */
function isAtTop(touched: Element, page: Element): boolean {
  if (touched === page) return true;
  return touched.scrollTop <= 0 && !!touched.parentElement && isAtTop(touched.parentElement, page);
}

/** Stands around the scrolling view, as on the phone, and follows the finger while that is at its top. */
export function PullToRefresh({ onRefresh, loading, enabled = true, style, children }: Refreshing & ViewProps) {
  const { theme } = useTheme();
  const styles = useStyles();
  const load = useRefreshing({ onRefresh, loading });
  const sign = useRef<View>(null);
  const start = useRef<{ x: number; y: number }>(undefined);

  /** Shows how far it has been pulled, 1 being enough. */
  function follow(part: number) {
    const { style: look } = sign.current as unknown as HTMLElement;
    look.transform = `translateY(${64 * Math.min(part, 1.2)}px) rotate(${180 * Math.min(part, 1)}deg)`;
    look.transition = part ? 'none' : 'transform 200ms';
  }

  function pulled({ changedTouches, defaultPrevented }: TouchEvent): number {
    // Whatever is dragged by this finger isn't the page.
    if (!start.current || load.refreshing || defaultPrevented) return 0;
    const { clientX, clientY } = changedTouches[0];
    const down = clientY - start.current.y;
    return down > 2 * Math.abs(clientX - start.current.x) ? down / PULL : 0;
  }

  const touch = {
    onTouchStart: ({ touches, target, currentTarget }: TouchEvent) => {
      const { clientX, clientY } = touches[0];
      const isPull = enabled && touches.length === 1 && isAtTop(target as Element, currentTarget);
      start.current = isPull ? { x: clientX, y: clientY } : undefined;
    },
    onTouchMove: (event: TouchEvent) => follow(pulled(event)),
    onTouchEnd: (event: TouchEvent) => {
      const isEnough = pulled(event) >= 1;
      start.current = undefined;
      follow(0);
      if (isEnough) load.onRefresh();
    },
    onTouchCancel: () => follow(0),
  };

  return (
    <View style={[style, styles.frame]} {...(touch as object)}>
      {children}
      <View ref={sign} aria-hidden style={styles.sign}>
        <Icon name="arrow-down" size={18} color="brand" />
      </View>
      {load.refreshing && (
        <View style={[styles.sign, styles.turning]}>
          <ActivityIndicator size="small" color={theme.brand} />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  frame: { overflow: 'hidden' },
  sign: {
    position: 'absolute',
    top: -48,
    alignSelf: 'center',
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.card,
    boxShadow: '0 2px 8px rgba(15, 23, 42, 0.18)',
    pointerEvents: 'none',
  },
  turning: { top: 16 },
}));
