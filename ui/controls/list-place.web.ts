import type { LayoutChangeEvent } from 'react-native';

/** A list that another page covers right after it was scrolled takes itself to stand at its top, and would draw nothing where it is seen again. */
export function tellPlace({ nativeEvent }: LayoutChangeEvent) {
  const { target } = nativeEvent as unknown as { target: Element };
  if (nativeEvent.layout.height > 0) target.dispatchEvent(new Event('scroll'));
}
