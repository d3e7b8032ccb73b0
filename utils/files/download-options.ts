export interface DownloadProgress {
  bytesWritten: number;
  /** 0 or less when the server doesn't say. */
  totalBytes: number;
}

export interface DownloadOptions {
  onProgress?: (progress: DownloadProgress) => void;
  /** A smaller file is some server's notice, not what was asked for. */
  smallest?: number;
  /** What the file is said to have, in bytes. */
  size?: number;
}

/** Some files never end, and others are larger than the phone. */
export class NoRoomError extends Error {}

/** How much of a file `requireFile` reads. */
export const BEGINNING = 256;

/**
 * Fails for what a server sends in place of a file and calls a success: nothing, or a web page, such as the sign-in page
 * of a café's network. Some schools' tables are web pages by themselves: one that is as long as the file is the file.
 */
export function requireFile(found: number, beginning: Uint8Array, { smallest = 1, size }: DownloadOptions) {
  if (found < smallest) throw new Error('Downloaded file is too small to be valid');
  const isPage = /^[^\w<]*<!?(doctype html|html|head|meta|script)\b/i.test(String.fromCharCode(...beginning));
  if (isPage && found !== size) throw new Error('A web page came in place of the file');
}
