interface Redrawing {
  /** In pixels. With one of the two, the other follows; without both the photo keeps its size. */
  width?: number;
  height?: number;
  /** The quality, from 0 to 1. */
  compress?: number;
}

/** The picture of a photo as a JPEG, without what the camera has written beside it. */
export async function redraw(uri: string, { compress = 0.82, ...resize }: Redrawing = {}) {
  const { manipulateAsync, SaveFormat } = await import('expo-image-manipulator');
  return manipulateAsync(uri, resize.width || resize.height ? [{ resize }] : [], { compress, format: SaveFormat.JPEG });
}
