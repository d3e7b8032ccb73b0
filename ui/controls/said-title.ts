import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { AccessibilityInfo } from 'react-native';

/** For a page whose name stands behind the way back: a phone's screen reader notices a new page, but begins there. */
export function useSaidTitle(title: string) {
  const isInFront = useIsFocused();
  const tell = useEffectEvent(() => isInFront && AccessibilityInfo.announceForAccessibility(title));
  useEffect(() => {
    if (title) tell();
  }, [title]);
}
