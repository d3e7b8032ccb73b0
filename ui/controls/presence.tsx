import { memo, useEffect, useState, type ReactNode } from 'react';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

/** A layer comes and goes by degrees: `progress` runs from 0 to 1 and back, and it stays mounted until it has left. */
export function usePresence(visible: boolean) {
  const [mounted, setMounted] = useState(visible);
  const progress = useSharedValue(0);
  if (visible && !mounted) setMounted(true);

  useEffect(() => {
    const timing = { duration: visible ? 260 : 180, easing: Easing.out(Easing.cubic) };
    progress.set(
      withTiming(visible ? 1 : 0, timing, (ended) => {
        if (ended && !visible) scheduleOnRN(setMounted, false);
      }),
    );
  }, [visible, progress]);

  return { mounted, progress };
}

/** While a layer leaves, it shows what it held, even if its owner has cleared the data by now. */
export const Held = memo(
  ({ children }: { still: boolean; children: ReactNode }) => children,
  (_, next) => next.still,
);
Held.displayName = 'Held';
