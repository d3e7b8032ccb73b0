import { usePathname } from 'expo-router';
import { useEffect } from 'react';

const HIDDEN = '[inert], [aria-hidden=true]';

/** Names the page after the screen, and begins reading at its heading unless something on it has the focus. */
export function useScreenName() {
  const path = usePathname();
  useEffect(() => {
    const timer = setTimeout(() => {
      const names = document.querySelectorAll<HTMLElement>('h1, [role=tab][aria-selected=true]');
      const name = [...names].find((one) => one.checkVisibility() && !one.closest(HIDDEN));
      document.title = name ? `${name.getAttribute('aria-label') ?? name.innerText} – Morvik` : 'Morvik';
      if (!name || document.activeElement !== document.body) return;
      if (name.tabIndex < 0) name.tabIndex = -1;
      name.focus({ preventScroll: true });
    }, 400);
    return () => clearTimeout(timer);
  }, [path]);
}
