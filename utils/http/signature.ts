import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** What a signature vouches for. The query takes no part. */
export interface SignedRequest {
  method: string;
  path: string;
  /** Milliseconds since the epoch, in decimal. */
  timestamp: string;
  nonce: string;
  body?: unknown;
}

/** The server makes the same signature from what it received and compares. */
export function generateSignature(request: SignedRequest, signKey: string): string {
  const { method, path, timestamp, nonce, body } = request;
  const lines = [method.toUpperCase(), path, timestamp, nonce, bodyLine(body)];
  return bytesToHex(hmac(sha256, utf8ToBytes(signKey), utf8ToBytes(lines.join('\n'))));
}

export function generateSignatureHeaders(method: string, url: string, body: unknown, signKey: string) {
  const timestamp = String(Date.now());
  const nonce = generateNonce();
  return {
    'x-timestamp': timestamp,
    'x-nonce': nonce,
    'x-signature': generateSignature({ method, path: pathOf(url), timestamp, nonce, body }, signKey),
  };
}

const NONCE_CHARACTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';

export const generateNonce = (length = 16): string =>
  Array.from(
    { length },
    () => NONCE_CHARACTERS[Math.floor(Math.random() * NONCE_CHARACTERS.length)],
  ).join('');

/** Both sides must write the body alike, so its members are sorted, whatever their order on the wire. */
function bodyLine(body: unknown): string {
  if (body === undefined || body === null || body === '') return '';
  if (typeof body !== 'object') return String(body);
  return JSON.stringify(Object.fromEntries(Object.entries(body).sort(([a], [b]) => (a < b ? -1 : 1))));
}

function pathOf(url: string): string {
  try {
    return new URL(url).pathname;
  } catch {
    return url.replace(/^https?:\/\/[^/]+(?=\/)/, '').split('?')[0];
  }
}
