import { base64ToBytes, bytesToBase64 } from './base64';

/**
 * Rijndael with a block of 128 bits in CBC mode. The server's key is 28 bytes long, a size that
 * Rijndael defines and AES left out, so that no crypto library offers it.
 */
export interface CipherSettings {
  /** Its bytes are the key: 16, 20, 24, 28 or 32 of them. */
  secretKey: string;
  /** Its bytes begin the first block's vector; zeros fill the rest. */
  iv: string;
}

/** An enciphered body, of a request or of a reply. */
export interface EncryptedPayload {
  encrypted: true;
  data: string;
}

export const isEncryptedPayload = (body: unknown): body is EncryptedPayload =>
  typeof body === 'object' &&
  body !== null &&
  (body as EncryptedPayload).encrypted === true &&
  typeof (body as EncryptedPayload).data === 'string';

/** Texts are enciphered as they are, everything else as its JSON text. */
export function encryptAES(value: unknown, settings: CipherSettings): string {
  const text = new TextEncoder().encode(typeof value === 'string' ? value : JSON.stringify(value));
  const padding = BLOCK - (text.length % BLOCK);
  const padded = new Uint8Array(text.length + padding).fill(padding);
  padded.set(text);
  return bytesToBase64(encryptBlocks(padded, keyOf(settings), vectorOf(settings)));
}

/** The enciphered value: what reads as JSON comes back parsed, everything else as text. */
export function decryptAES(cipherText: string, settings: CipherSettings): unknown {
  const padded = decryptBlocks(base64ToBytes(cipherText), keyOf(settings), vectorOf(settings));
  const padding = padded[padded.length - 1];
  if (!(padding >= 1 && padding <= BLOCK)) throw new Error('解密失败：填充无效');
  const text = new TextDecoder('utf-8', { fatal: true }).decode(padded.subarray(0, -padding));
  if (!text) throw new Error('解密失败：结果为空');
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

const keyOf = ({ secretKey }: CipherSettings) => new TextEncoder().encode(secretKey);

function vectorOf({ iv }: CipherSettings): Uint8Array {
  const vector = new Uint8Array(BLOCK);
  vector.set(new TextEncoder().encode(iv));
  return vector;
}

const BLOCK = 16;

/** Whole blocks in CBC mode, without padding. */
export function encryptBlocks(plain: Uint8Array, key: Uint8Array, vector: Uint8Array): Uint8Array {
  const schedule = expandKey(key);
  const words = toWords(plain);
  let previous = toWords(vector);
  for (let at = 0; at < words.length; at += 4) {
    const block = words.subarray(at, at + 4);
    for (let column = 0; column < 4; column++) block[column] ^= previous[column];
    runRounds(block, schedule, SBOX, ENCRYPTING, 1);
    previous = block;
  }
  return toBytes(words);
}

export function decryptBlocks(cipher: Uint8Array, key: Uint8Array, vector: Uint8Array): Uint8Array {
  const schedule = invertSchedule(expandKey(key));
  const words = toWords(cipher);
  let previous = toWords(vector);
  for (let at = 0; at < words.length; at += 4) {
    const block = words.subarray(at, at + 4);
    const received = block.slice();
    runRounds(block, schedule, INVERSE_SBOX, DECRYPTING, 3);
    for (let column = 0; column < 4; column++) block[column] ^= previous[column];
    previous = received;
  }
  return toBytes(words);
}

/**
 * All rounds over one block of four columns, in place. Substitution, row shift and column mixing
 * are one look-up a byte; the way back differs only in its tables and in where the rows come from.
 */
function runRounds(
  block: Uint32Array,
  schedule: Uint32Array,
  box: Uint8Array,
  table: Uint32Array,
  shift: 1 | 3,
) {
  const byte = (state: Uint32Array, column: number, row: number) =>
    (state[(column + row * shift) & 3] >>> (24 - 8 * row)) & 0xff;
  const last = schedule.length - 4;
  const state = new Uint32Array(4);
  for (let column = 0; column < 4; column++) state[column] = block[column] ^ schedule[column];
  const next = new Uint32Array(4);
  for (let at = 4; at < last; at += 4) {
    for (let column = 0; column < 4; column++) {
      next[column] =
        table[byte(state, column, 0)] ^
        rotate(table[byte(state, column, 1)], 8) ^
        rotate(table[byte(state, column, 2)], 16) ^
        rotate(table[byte(state, column, 3)], 24) ^
        schedule[at + column];
    }
    state.set(next);
  }
  for (let column = 0; column < 4; column++) {
    block[column] =
      schedule[last + column] ^
      ((box[byte(state, column, 0)] << 24) |
        (box[byte(state, column, 1)] << 16) |
        (box[byte(state, column, 2)] << 8) |
        box[byte(state, column, 3)]);
  }
}

/** One round key of four words for every round and one for the start. */
function expandKey(key: Uint8Array): Uint32Array {
  const length = key.length / 4;
  if (!Number.isInteger(length) || length < 4 || length > 8) {
    throw new Error(`A cipher key of ${key.length} bytes doesn't exist.`);
  }
  const rounds = length + 6;
  const schedule = new Uint32Array(4 * (rounds + 1));
  schedule.set(toWords(key));
  let constant = 1;
  for (let at = length; at < schedule.length; at++) {
    let word = schedule[at - 1];
    if (at % length === 0) {
      word = substitute(rotate(word, 24)) ^ (constant << 24);
      constant = double(constant);
    } else if (length > 6 && at % length === 4) {
      word = substitute(word);
    }
    schedule[at] = schedule[at - length] ^ word;
  }
  return schedule;
}

/** The round keys for the way back: in reverse order, all but the outer two unmixed. */
function invertSchedule(schedule: Uint32Array): Uint32Array {
  const inverse = new Uint32Array(schedule.length);
  const last = schedule.length - 4;
  for (let at = 0; at <= last; at += 4) {
    for (let column = 0; column < 4; column++) {
      const word = schedule[last - at + column];
      inverse[at + column] = at === 0 || at === last ? word : unmix(word);
    }
  }
  return inverse;
}

/** The decrypting table takes enciphered bytes, so each byte passes the S-box first. */
const unmix = (word: number) =>
  DECRYPTING[SBOX[word >>> 24]] ^
  rotate(DECRYPTING[SBOX[(word >>> 16) & 0xff]], 8) ^
  rotate(DECRYPTING[SBOX[(word >>> 8) & 0xff]], 16) ^
  rotate(DECRYPTING[SBOX[word & 0xff]], 24);

const substitute = (word: number) =>
  (SBOX[word >>> 24] << 24) |
  (SBOX[(word >>> 16) & 0xff] << 16) |
  (SBOX[(word >>> 8) & 0xff] << 8) |
  SBOX[word & 0xff];

/** Turns a word to the right by 8, 16 or 24 bits. */
const rotate = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits));

/** Twice a number in the field GF(2^8). */
const double = (byte: number) => ((byte << 1) ^ (byte & 0x80 ? 0x11b : 0)) & 0xff;

const { SBOX, INVERSE_SBOX, ENCRYPTING, DECRYPTING } = makeTables();

function makeTables() {
  const SBOX = new Uint8Array(256);
  const INVERSE_SBOX = new Uint8Array(256);
  const ENCRYPTING = new Uint32Array(256);
  const DECRYPTING = new Uint32Array(256);

  // 3 generates every number of the field but 0, so its powers give products and inverses.
  const powers = new Uint8Array(255);
  const logarithms = new Uint8Array(256);
  for (let exponent = 0, power = 1; exponent < 255; exponent++) {
    powers[exponent] = power;
    logarithms[power] = exponent;
    power ^= double(power);
  }
  const multiply = (a: number, b: number) =>
    a && b ? powers[(logarithms[a] + logarithms[b]) % 255] : 0;
  const column = (byte: number, factors: readonly number[]) =>
    factors.reduce((word, factor) => (word << 8) | multiply(byte, factor), 0);

  for (let byte = 0; byte < 256; byte++) {
    const inverse = byte ? powers[(255 - logarithms[byte]) % 255] : 0;
    const spread =
      inverse ^ (inverse << 1) ^ (inverse << 2) ^ (inverse << 3) ^ (inverse << 4);
    const substituted = ((spread ^ (spread >>> 8)) & 0xff) ^ 0x63;
    SBOX[byte] = substituted;
    INVERSE_SBOX[substituted] = byte;
    ENCRYPTING[byte] = column(substituted, [2, 1, 1, 3]);
    DECRYPTING[substituted] = column(byte, [14, 9, 13, 11]);
  }
  return { SBOX, INVERSE_SBOX, ENCRYPTING, DECRYPTING };
}

function toWords(bytes: Uint8Array): Uint32Array {
  if (bytes.length % 4) throw new Error('Cipher text must consist of whole blocks.');
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  return Uint32Array.from({ length: bytes.length / 4 }, (_, at) => view.getUint32(at * 4));
}

function toBytes(words: Uint32Array): Uint8Array {
  const bytes = new Uint8Array(words.length * 4);
  const view = new DataView(bytes.buffer);
  words.forEach((word, at) => view.setUint32(at * 4, word));
  return bytes;
}
