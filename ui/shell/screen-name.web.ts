import { usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';

const HIDDEN = '[inert], [aria-hidden=true]';

/** The heading, or on a tab without one the tab, of what lies on top. */
function findName(): HTMLElement | undefined {
  const [top = document] = [...document.querySelectorAll('[aria-modal=true]')].reverse();
  // The text comes last: to know it, the browser lays out the whole page.
  return [...top.querySelectorAll<HTMLElement>('h1, [role=tab][aria-selected=true]')].find(
    (one) => !one.closest(HIDDEN) && one.checkVisibility() && nameOf(one),
  );
}

const nameOf = (element: HTMLElement) => element.getAttribute('aria-label') ?? element.innerText;

function readFrom(name: HTMLElement) {
  if (name.tabIndex < 0) name.tabIndex = -1;
  name.focus({ preventScroll: true });
}

/** Names the page after the screen, and begins reading at its heading unless something on it has the focus. */
export function useScreenName() {
  const path = usePathname();
  useEffect(() => {
    document.title = 'Morvik';
    // The screen before may still be leaving, and the code of this one may still be on its way.
    const timer = setInterval(() => {
      const name = findName();
      if (!name) return;
      // What lies above the screen, a notice for instance, gives way to the screen's own name.
      if (!name.closest('[aria-modal=true]')) clearInterval(timer);
      document.title = `${nameOf(name)} – Morvik`;
      // A layer that has just closed gives the focus back with the next frame.
      requestAnimationFrame(() => {
        if (document.activeElement === document.body) readFrom(name);
      });
    }, 400);
    return () => clearInterval(timer);
  }, [path]);
}

/** Begins reading at the heading again when a step gave way to the next one on the same screen. */
export function useStepName(name: string) {
  const read = useRef(name);
  useEffect(() => {
    if (read.current === name) return;
    read.current = name;
    const heading = findName();
    if (heading) readFrom(heading);
  }, [name]);
}
