import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { bytesToBase64 } from '@/utils/http/base64';
import { toDateText } from '@/utils/timetable/weeks';

/**
 * What opens the debug page on this day; nothing does without a key. Every copy of the app carries the key: the page
 * may show only what a student may see.
 */
export const debugPasswordOf = (date: Date, key: string): string | undefined =>
  key ? bytesToBase64(hmac(sha256, utf8ToBytes(key), utf8ToBytes(toDateText(date))).slice(0, 12)) : undefined;
