/** The picture of a photo, without what the camera has written beside it. */
export async function redraw(uri: string): Promise<string> {
  const { manipulateAsync, SaveFormat } = await import('expo-image-manipulator');
  return (await manipulateAsync(uri, [], { compress: 0.82, format: SaveFormat.JPEG })).uri;
}
