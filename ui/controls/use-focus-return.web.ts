import { useInsertionEffect } from 'react';

/** What had the focus before a layer opened has it again afterwards, unless something else took it meanwhile. */
export function useFocusReturn(isOpen: boolean) {
  // The earliest of all effects: a field in the layer takes the focus before any other would run.
  useInsertionEffect(() => {
    if (!isOpen) return;
    const former = document.activeElement as HTMLElement | null;
    return () => {
      requestAnimationFrame(() => {
        if (document.activeElement === document.body) former?.focus();
      });
    };
  }, [isOpen]);
}
