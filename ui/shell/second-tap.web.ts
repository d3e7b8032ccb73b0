import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';
import { openLayers } from '@/utils/shell/layers';

/**
 * The second tap of a double tap was meant for what the first one has just left: it presses nothing on the next page, nor on
 * a sheet or dialog that has opened, nor below one that has closed. Neither does a finger that held something until its menu
 * opened.
 */
export function useSecondTapGuard() {
  const page = usePathname();
  const shown = useRef(page);
  useEffect(() => void (shown.current = page), [page]);

  useEffect(() => {
    const inFront = () => `${shown.current} ${openLayers()}`;
    let tapped = '';
    function guard(event: MouseEvent) {
      const front = inFront();
      // The browser counts taps that follow each other in one place.
      if (event.detail < 2) tapped = front;
      else if (tapped !== front) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    }
    let touched = '';
    const touch = () => void (touched = inFront());
    const letGo = (event: Event) => touched !== inFront() && event.preventDefault();

    document.addEventListener('click', guard, true);
    document.addEventListener('touchstart', touch, { capture: true, passive: true });
    document.addEventListener('touchend', letGo, { capture: true, passive: false });
    return () => {
      document.removeEventListener('click', guard, true);
      document.removeEventListener('touchstart', touch, true);
      document.removeEventListener('touchend', letGo, true);
    };
  }, []);

  return {};
}
