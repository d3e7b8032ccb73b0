import { useEffect, useState } from 'react';
import { Keyboard, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Lifts a sheet above the phone's keyboard and keeps it within the room that is left. */
export function useAndroidModalKeyboardStyle(follows: boolean, { minHeight = 260 }: { minHeight?: number } = {}) {
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const [keyboard, setKeyboard] = useState(0);

  useEffect(() => {
    if (!follows) return;
    const shown = Keyboard.addListener('keyboardDidShow', (event) => setKeyboard(event.endCoordinates.height));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setKeyboard(0));
    return () => {
      shown.remove();
      hidden.remove();
      setKeyboard(0);
    };
  }, [follows]);

  const gap = Math.max(0, keyboard - insets.bottom);
  if (!follows || gap === 0) return undefined;
  return { marginBottom: gap, maxHeight: Math.max(minHeight, window.height - gap - Math.max(insets.top, 24)) };
}
