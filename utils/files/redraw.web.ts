/** An iPhone's browser draws no larger picture, and its camera takes some. */
const MOST_PIXELS = 4096 * 4096;

export async function redraw(uri: string, { width, height, compress = 0.82 }: { width?: number; height?: number; compress?: number } = {}) {
  const photo = new Image();
  photo.src = uri;
  await photo.decode();
  const { naturalWidth, naturalHeight } = photo;
  const wanted = width ? width / naturalWidth : height ? height / naturalHeight : 1;
  const scale = Math.min(wanted, Math.sqrt(MOST_PIXELS / (naturalWidth * naturalHeight)));
  const size = { width: Math.floor(naturalWidth * scale), height: Math.floor(naturalHeight * scale) };
  const canvas = Object.assign(document.createElement('canvas'), size);
  // Without memory there is none, and what isn't drawn would be sent as a black picture.
  const context = canvas.getContext('2d')!;
  // Small print stays legible.
  context.imageSmoothingQuality = 'high';
  // A JPEG is black where a picture has no ground of its own.
  context.fillStyle = '#fff';
  context.fillRect(0, 0, size.width, size.height);
  context.drawImage(photo, 0, 0, size.width, size.height);
  const picture = await new Promise<Blob | null>((take) => canvas.toBlob(take, 'image/jpeg', compress));
  // Else it keeps its memory for a while, and the next photos find none.
  canvas.width = 0;
  if (!picture) throw new Error('The photo could not be drawn.');
  return { uri: URL.createObjectURL(picture), ...size };
}
