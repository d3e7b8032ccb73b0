import { useState } from 'react';
import { StatusBar } from 'react-native';
import { initialWindowMetrics, useSafeAreaInsets } from 'react-native-safe-area-context';

/** The room above a header. A passing zero, while a screen is laid out anew, doesn't make the header jump. */
export function useStableTopInset(): number {
  const live = useSafeAreaInsets().top;
  const [held, hold] = useState(() => StatusBar.currentHeight || initialWindowMetrics?.insets.top || 0);
  if (live > 0 && Math.abs(live - held) >= 1) hold(live);
  return held;
}
