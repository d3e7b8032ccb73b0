import { useWindowDimensions } from 'react-native';

/** True where the phone's letters are large for its width: what stands side by side elsewhere needs a line of its own then. */
export function useLargeTexts(): boolean {
  const { width, fontScale } = useWindowDimensions();
  return width / fontScale <= 320;
}
