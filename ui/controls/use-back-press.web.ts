import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

/** Escape is the browser's back button. */
export function useBackPress(isOpen: boolean, onBack: () => void) {
  const isWaiting = useIsFocused() && isOpen;
  const goBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!isWaiting) return;
    const onKeyUp = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') goBack();
    };
    // A dialog above listens on the document and keeps the key to itself.
    window.addEventListener('keyup', onKeyUp);
    return () => window.removeEventListener('keyup', onKeyUp);
  }, [isWaiting]);
}
