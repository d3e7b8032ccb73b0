/** An iPhone's browser draws no larger picture, and its camera takes some. */
const MOST_PIXELS = 4096 * 4096;

export async function redraw(uri: string): Promise<string> {
  const photo = new Image();
  photo.src = uri;
  await photo.decode();
  const { naturalWidth, naturalHeight } = photo;
  const scale = Math.min(1, Math.sqrt(MOST_PIXELS / (naturalWidth * naturalHeight)));
  const canvas = document.createElement('canvas');
  canvas.width = Math.floor(naturalWidth * scale);
  canvas.height = Math.floor(naturalHeight * scale);
  // Without memory there is none, and what isn't drawn would be sent as a black picture.
  canvas.getContext('2d')!.drawImage(photo, 0, 0, canvas.width, canvas.height);
  const picture = await new Promise<Blob | null>((take) => canvas.toBlob(take, 'image/jpeg', 0.82));
  // Else it keeps its memory for a while, and the next photos find none.
  canvas.width = 0;
  if (!picture) throw new Error('The photo could not be drawn.');
  return URL.createObjectURL(picture);
}
