import { useEffect, useInsertionEffect, useRef, type RefObject } from 'react';
import type { View } from 'react-native';

/** What the newest layer was opened from. */
let newest: Element | null = null;

/**
 * What had the focus before a layer opened has it again afterwards, unless something else took it meanwhile. A `sheet` that
 * doesn't stand above the whole page has to take it by itself.
 */
export function useFocusReturn(isOpen: boolean, sheet?: RefObject<View | null>) {
  const former = useRef<HTMLElement>(null);
  // The earliest of all effects: a field in the layer takes the focus before any other would run.
  useInsertionEffect(() => {
    if (!isOpen) return;
    // A menu that leaves at once, without animation, takes its own button along; then the menu's opener is next.
    const opener = newest as HTMLElement | null;
    newest = former.current = document.activeElement as HTMLElement | null;
    return () => {
      requestAnimationFrame(() => {
        if (document.activeElement === document.body) (former.current?.isConnected ? former.current : opener)?.focus();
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
      former.current = button;
      take();
      setTimeout(stop, 100);
    };
    const stop = () => document.removeEventListener('focusin', follow);
    document.addEventListener('focusin', follow);
    return stop;
  }, [isOpen, sheet]);
}
