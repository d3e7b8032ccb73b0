import { useEffect, useState } from 'react';
import { Keyboard, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Lifts a sheet or a page above the phone's keyboard and keeps it within the room that is left. */
export function useAndroidModalKeyboardStyle(follows: boolean, { minHeight = 260 }: { minHeight?: number } = {}) {
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  /** From the bottom inset up: Android leaves that out of the keyboard's height. */
  const [gap, setGap] = useState(0);

  useEffect(() => {
    if (!follows) return;
    const liftBy = ({ height }: { height: number }) => setGap(Math.max(0, height));
    // It may have stayed from the field before, in another sheet or page; then nobody says so again.
    if (Keyboard.isVisible()) liftBy(Keyboard.metrics()!);
    const shown = Keyboard.addListener('keyboardDidShow', (event) => liftBy(event.endCoordinates));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setGap(0));
    return () => {
      shown.remove();
      hidden.remove();
      setGap(0);
    };
  }, [follows]);

  if (!follows || gap === 0) return undefined;
  return { marginBottom: gap, maxHeight: Math.max(minHeight, window.height - gap - Math.max(insets.top, 24)) };
}
