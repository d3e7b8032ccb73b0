import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { GestureResponderEvent, ViewProps } from 'react-native';
import { newestTouch, openLayers } from '@/utils/shell/layers';

const DOUBLE_TAP = 300;
const NEAR = 30;

/**
 * The second tap of a double tap was meant for what the first one has just left: it presses nothing on the next page, nor on
 * a sheet or dialog that has opened, nor below one that has closed.
 */
export function useSecondTapGuard(): Pick<ViewProps, 'onStartShouldSetResponderCapture'> {
  const page = usePathname();
  const shown = useRef(page);
  useEffect(() => void (shown.current = page), [page]);
  const last = useRef({ at: -Infinity, x: 0, y: 0, front: '' });

  function takesTap({ nativeEvent: { timestamp, pageX, pageY } }: GestureResponderEvent): boolean {
    const { at, x, y, front: tapped } = last.current;
    const front = `${shown.current} ${openLayers()}`;
    last.current = { at: timestamp, x: pageX, y: pageY, front };
    newestTouch.isTaken = timestamp - at < DOUBLE_TAP && Math.hypot(pageX - x, pageY - y) < NEAR && tapped !== front;
    return newestTouch.isTaken;
  }
  return { onStartShouldSetResponderCapture: takesTap };
}
