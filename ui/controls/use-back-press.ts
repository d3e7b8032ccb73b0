import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** For what lies within a screen and closes before the screen does. */
export function useBackPress(isOpen: boolean, onBack: () => void) {
  const isWaiting = useIsFocused() && isOpen;
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!isWaiting) return;
    const waiting = BackHandler.addEventListener('hardwareBackPress', () => {
      goBack();
      return true;
    });
    return () => waiting.remove();
  }, [isWaiting]);
}
