import { translate } from '@/i18n/lookup';
import { fileSize } from '@/utils/files/local-files';
import { redraw } from '@/utils/files/redraw';

const MEGABYTE = 1_048_576;

/** What the server takes as a picture. */
export const IMAGE_PARSE_MAX_BYTES = 8 * MEGABYTE;

/** Only for pictures that are still too large: the longer side, and the quality. */
const FURTHER_STEPS = [
  { side: 1600, compress: 0.7 },
  { side: 1280, compress: 0.5 },
];

/** Small print needs its pixels, so that only a large picture loses some. */
export function firstPass(bytes: number): { width?: number; compress: number } {
  const size = bytes / MEGABYTE;
  if (size < 2) return { compress: 1 };
  const compress = size > 8 ? 0.5 : size > 5 ? 0.6 : size > 3 ? 0.7 : 0.8;
  return { width: 1920, compress };
}

/** The picture as a JPEG that the server takes, if it can be made that small. */
export async function compressImageForParse(uri: string): Promise<string> {
  const sourceSize = await fileSize(uri).catch(() => undefined);
  if (!sourceSize) return uri;
  try {
    let result = await redraw(uri, firstPass(sourceSize));
    for (const { side, compress } of FURTHER_STEPS) {
      const size = await fileSize(result.uri).catch(() => undefined);
      if (!size || size <= IMAGE_PARSE_MAX_BYTES) break;
      // From the source each time: a second loss on top of the first would blur the print.
      result = await redraw(uri, { [result.width >= result.height ? 'width' : 'height']: side, compress });
    }
    return result.uri;
  } catch (error) {
    console.error('A picture could not be made smaller:', error);
    throw new Error(translate('schedule.import.imageUnreadable'));
  }
}
