import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { Keyboard, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Milliseconds that a keyboard takes to go. */
const GOING = 300;

/** Lifts a sheet or a page above the phone's keyboard and keeps it within the room that is left. */
export function useAndroidModalKeyboardStyle(follows: boolean, { minHeight = 260 }: { minHeight?: number } = {}) {
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  /** From the bottom inset up: Android leaves that out of the keyboard's height. */
  const [gap, setGap] = useState(0);

  useEffect(() => {
    if (!follows) return;
    const liftBy = ({ height }: { height: number }) => setGap(Math.max(0, height));
    // That of a page or sheet below mostly goes by itself. Where it stays for a field up here, nobody says so again.
    const look = setTimeout(() => Keyboard.isVisible() && liftBy(Keyboard.metrics()!), GOING);
    const shown = Keyboard.addListener('keyboardDidShow', (event) => liftBy(event.endCoordinates));
    const hidden = Keyboard.addListener('keyboardDidHide', () => setGap(0));
    return () => {
      clearTimeout(look);
      shown.remove();
      hidden.remove();
      setGap(0);
    };
  }, [follows]);

  if (!follows || gap === 0) return undefined;
  return { marginBottom: gap, maxHeight: Math.max(minHeight, window.height - gap - Math.max(insets.top, 24)) };
}

/** The height that the keyboard takes from a page in front; nothing while it isn't there. */
export const useKeyboardRoom = () => useAndroidModalKeyboardStyle(useIsFocused())?.marginBottom;
