import { useEffect, useInsertionEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';

/** What had the focus last below all layers, apart from fields: those would bring up a keyboard. */
let latest: HTMLElement | undefined;
globalThis.document?.addEventListener('focusin', ({ target }) => {
  if ((target as HTMLElement).matches('#root :not(input, textarea)')) latest = target as HTMLElement;
});

/**
 * What had the focus before a layer opened has it again afterwards, unless something else took it meanwhile. A `sheet` that
 * doesn't stand above the whole page has to take it by itself.
 */
export function useFocusReturn(isOpen: boolean, sheet?: RefObject<View | null>) {
  /** The first of them that can have the focus gets it. */
  const former = useRef<(HTMLElement | null | undefined)[]>([]);
  // The earliest of all effects: a field in the layer takes the focus before any other would run.
  useInsertionEffect(() => {
    if (!isOpen) return;
    // A menu that leaves at once, without animation, takes its own button along, and a busy button loses the focus.
    former.current = [document.activeElement as HTMLElement | null, latest];
    return () => {
      requestAnimationFrame(() => {
        for (const one of former.current) {
          if (document.activeElement === document.body) one?.focus({ preventScroll: true });
        }
      });
    };
  }, [isOpen]);

  useEffect(() => {
    const element = sheet?.current as HTMLElement | null | undefined;
    if (!isOpen || !element) return;
    // It still lies below the tab, and the browser would push the whole tab up to show it.
    const take = () => element.focus({ preventScroll: true });
    take();
    if (document.activeElement === element) return;
    // The menu that it was opened from holds the focus until it has left, and then gives it back to its own button: twice,
    // by this hook and by React Native Web, in no set order.
    const follow = ({ target }: FocusEvent) => {
      const button = target as HTMLElement;
      if (button.closest('[aria-modal]') || element.contains(button)) return;
      former.current = [button];
      take();
      setTimeout(stop, 100);
    };
    const stop = () => document.removeEventListener('focusin', follow);
    document.addEventListener('focusin', follow);
    return stop;
  }, [isOpen, sheet]);
}
