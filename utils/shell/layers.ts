import { useEffect } from 'react';

const layers = new Set<object>();

/** How many sheets and dialogs stand above the page. */
export const openLayers = () => layers.size;

/** Whether the newest touch was taken as the second tap of a double tap. Gestures hear of it all the same, and ask here. */
export const newestTouch = { isTaken: false };

/** Counts a layer while it is open. */
export function useLayer(visible: boolean) {
  useEffect(() => {
    if (!visible) return undefined;
    const layer = {};
    layers.add(layer);
    return () => void layers.delete(layer);
  }, [visible]);
}
