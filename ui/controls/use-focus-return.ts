import { useEffect, type RefObject } from 'react';
import { AccessibilityInfo, type View } from 'react-native';

/** By then, the menu that a sheet was opened from has left, and its button has the focus again. */
const MENU_HAS_LEFT = 1000;

/**
 * The phone itself remembers what had the focus below a closed window. A `sheet` that is no window of its own would open in
 * silence, far behind the week: the screen reader is led there.
 */
export function useFocusReturn(isOpen: boolean, sheet?: RefObject<View | null>) {
  useEffect(() => {
    if (!isOpen || !sheet) return undefined;
    const timer = setTimeout(() => {
      if (sheet.current) AccessibilityInfo.sendAccessibilityEvent(sheet.current, 'focus');
    }, MENU_HAS_LEFT);
    return () => clearTimeout(timer);
  }, [isOpen, sheet]);
}
