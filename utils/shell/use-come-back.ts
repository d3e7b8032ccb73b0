import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * Runs when the student comes back to a page, not when it opens: `useComeBack(posts.renew)`. `news` is another value when
 * something has happened that the page doesn't know of yet; one that is in front looks at once.
 */
export function useComeBack(look: () => void, news?: unknown) {
  const isFocused = useIsFocused();
  const isOpening = useRef(true);
  const lookAgain = useEffectEvent(look);
  useEffect(() => {
    if (isFocused && !isOpening.current) lookAgain();
    isOpening.current = false;
  }, [isFocused, news]);
}
