import { useEffect, useId } from 'react';

const layers = new Set<string>();

/** Which sheets and dialogs stand above the page: one may have given way to the next. */
export const openLayers = () => [...layers].join();

/** Whether the newest touch was taken as the second tap of a double tap. Gestures hear of it all the same, and ask here. */
export const newestTouch = { isTaken: false };

/** Knows a layer while it is open. */
export function useLayer(visible: boolean) {
  const layer = useId();
  useEffect(() => {
    if (!visible) return undefined;
    layers.add(layer);
    return () => void layers.delete(layer);
  }, [visible, layer]);
}
