import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

const within = (size: number, least: number, most: number) => Math.round(Math.min(most, Math.max(least, size)));

/** The measures of a page whose main button floats above the lower edge; they follow the width of the window. */
export function useFloating() {
  const { width } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const gap = within(width * 0.04, 14, 20);
  const height = within(width * 0.15, 54, 64);
  const lift = Math.max(bottom, gap) + gap;
  const margin = within(width * 0.052, 18, 24);
  return {
    margin,
    /** From the window's edge to what floats: it ends with the content, also in a wide window. */
    side: margin + Math.max(0, (width - 720) / 2),
    height,
    lift,
    /** What the scrolling content leaves free, so that its end stands above the button. */
    room: height + lift + gap,
    tile: within(width * 0.22, 76, 96),
  };
}
