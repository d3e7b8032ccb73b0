import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { GestureResponderEvent, ViewProps } from 'react-native';

const DOUBLE_TAP = 300;
const NEAR = 30;

/** The second tap of a double tap was meant for the page that the first one has just left: it presses nothing on the next. */
export function useSecondTapGuard(): Pick<ViewProps, 'onStartShouldSetResponderCapture'> {
  const page = usePathname();
  const shown = useRef(page);
  useEffect(() => void (shown.current = page), [page]);
  const last = useRef({ at: -Infinity, x: 0, y: 0, page });

  function takesTap({ nativeEvent: { timestamp, pageX, pageY } }: GestureResponderEvent): boolean {
    const { at, x, y, page: tapped } = last.current;
    last.current = { at: timestamp, x: pageX, y: pageY, page: shown.current };
    return timestamp - at < DOUBLE_TAP && Math.hypot(pageX - x, pageY - y) < NEAR && tapped !== shown.current;
  }
  return { onStartShouldSetResponderCapture: takesTap };
}
