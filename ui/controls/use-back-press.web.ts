import { useIsFocused } from 'expo-router';
import { useEffectEvent, useLayoutEffect } from 'react';

/** Escape is the browser's back button. */
export function useBackPress(isOpen: boolean, onBack: () => void) {
  const isWaiting = useIsFocused() && isOpen;
  const goBack = useEffectEvent(onBack);
  // Whoever sees the layer can leave it: on a busy machine other effects come later.
  useLayoutEffect(() => {
    if (!isWaiting) return;
    const onKeyUp = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') goBack();
    };
    // A dialog above listens on the document and keeps the key to itself.
    window.addEventListener('keyup', onKeyUp);
    return () => window.removeEventListener('keyup', onKeyUp);
  }, [isWaiting]);
}
