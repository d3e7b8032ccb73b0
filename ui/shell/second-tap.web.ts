import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';
import { openLayers } from '@/utils/shell/layers';

/**
 * The second tap of a double tap was meant for what the first one has just left: it presses nothing on the next page, nor on
 * a sheet or dialog that has opened, nor below one that has closed.
 */
export function useSecondTapGuard() {
  const page = usePathname();
  const shown = useRef(page);
  useEffect(() => void (shown.current = page), [page]);

  useEffect(() => {
    let tapped = '';
    function guard(event: MouseEvent) {
      const front = `${shown.current} ${openLayers()}`;
      // The browser counts taps that follow each other in one place.
      if (event.detail < 2) tapped = front;
      else if (tapped !== front) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    }
    document.addEventListener('click', guard, true);
    return () => document.removeEventListener('click', guard, true);
  }, []);

  return {};
}
