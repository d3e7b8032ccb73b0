import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';

/** The second tap of a double tap was meant for the page that the first one has just left: it presses nothing on the next. */
export function useSecondTapGuard() {
  const page = usePathname();
  const shown = useRef(page);
  useEffect(() => void (shown.current = page), [page]);

  useEffect(() => {
    let tapped = '';
    function guard(event: MouseEvent) {
      // The browser counts taps that follow each other in one place.
      if (event.detail < 2) tapped = shown.current;
      else if (tapped !== shown.current) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    }
    document.addEventListener('click', guard, true);
    return () => document.removeEventListener('click', guard, true);
  }, []);

  return {};
}
