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
    runRounds(block, schedule, ENCRYPTING);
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
    runRounds(block, schedule, DECRYPTING);
    for (let column = 0; column < 4; column++) block[column] ^= previous[column];
    previous = received;
  }
  return toBytes(words);
}

interface Direction {
  /** Substitutes a byte. */
  box: Uint8Array;
  /** Substitutes a byte of each row and mixes it into its column. */
  rows: readonly Uint32Array[];
  /** Rows shift to the left on the way in and to the right on the way back, which turns the columns' order. */
  second: 1 | 3;
  fourth: 1 | 3;
}

/** All rounds over one block of four columns, in place. Written out, since a phone runs it without compiling it. */
function runRounds(block: Uint32Array, schedule: Uint32Array, { box, rows, second, fourth }: Direction) {
  const [first, next, third, last] = rows;
  const end = schedule.length - 4;
  let a = block[0] ^ schedule[0];
  let b = block[second] ^ schedule[second];
  let c = block[2] ^ schedule[2];
  let d = block[fourth] ^ schedule[fourth];
  for (let at = 4; at < end; at += 4) {
    const w = first[a >>> 24] ^ next[(b >>> 16) & 255] ^ third[(c >>> 8) & 255] ^ last[d & 255];
    const x = first[b >>> 24] ^ next[(c >>> 16) & 255] ^ third[(d >>> 8) & 255] ^ last[a & 255];
    const y = first[c >>> 24] ^ next[(d >>> 16) & 255] ^ third[(a >>> 8) & 255] ^ last[b & 255];
    const z = first[d >>> 24] ^ next[(a >>> 16) & 255] ^ third[(b >>> 8) & 255] ^ last[c & 255];
    a = w ^ schedule[at];
    b = x ^ schedule[at + second];
    c = y ^ schedule[at + 2];
    d = z ^ schedule[at + fourth];
  }
  block[0] = substitute(box, a, b, c, d) ^ schedule[end];
  block[second] = substitute(box, b, c, d, a) ^ schedule[end + second];
  block[2] = substitute(box, c, d, a, b) ^ schedule[end + 2];
  block[fourth] = substitute(box, d, a, b, c) ^ schedule[end + fourth];
}

/** One column, each byte taken from its row in another one. */
const substitute = (box: Uint8Array, a: number, b: number, c: number, d: number) =>
  (box[a >>> 24] << 24) | (box[(b >>> 16) & 255] << 16) | (box[(c >>> 8) & 255] << 8) | box[d & 255];

/** One round key of four words for every round and one for the start. */
function expandKey(key: Uint8Array): Uint32Array {
  const length = key.length / 4;
  if (!Number.isInteger(length) || length < 4 || length > 8) {
    throw new Error(`A cipher key of ${key.length} bytes doesn't exist.`);
  }
  const { box } = ENCRYPTING;
  const rounds = length + 6;
  const schedule = new Uint32Array(4 * (rounds + 1));
  schedule.set(toWords(key));
  let constant = 1;
  for (let at = length; at < schedule.length; at++) {
    let word = schedule[at - 1];
    if (at % length === 0) {
      const turned = turnRight(word, 24);
      word = substitute(box, turned, turned, turned, turned) ^ (constant << 24);
      constant = double(constant);
    } else if (length > 6 && at % length === 4) {
      word = substitute(box, word, word, word, word);
    }
    schedule[at] = schedule[at - length] ^ word;
  }
  return schedule;
}

/** The round keys for the way back: in reverse order, all but the outer two with their columns unmixed. */
function invertSchedule(schedule: Uint32Array): Uint32Array {
  const inverse = new Uint32Array(schedule.length);
  const end = schedule.length - 4;
  for (let at = 0; at <= end; at += 4) {
    for (let column = 0; column < 4; column++) {
      const word = schedule[end - at + column];
      inverse[at + column] = at === 0 || at === end ? word : unmix(word);
    }
  }
  return inverse;
}

/** The rows of the way back expect substituted bytes. */
const unmix = (word: number) =>
  DECRYPTING.rows.reduce((mixed, row, at) => mixed ^ row[ENCRYPTING.box[(word >>> (24 - 8 * at)) & 255]], 0);

/** Turns a word to the right by 8, 16 or 24 bits. */
const turnRight = (word: number, bits: number) => (word >>> bits) | (word << (32 - bits));

/** Twice a number in the field GF(2^8). */
const double = (byte: number) => ((byte << 1) ^ (byte & 0x80 ? 0x11b : 0)) & 0xff;

const { ENCRYPTING, DECRYPTING } = makeTables();

function makeTables(): { ENCRYPTING: Direction; DECRYPTING: Direction } {
  // 3 generates every number of the field but 0, so its powers give products and inverses.
  const powers = new Uint8Array(255);
  const logarithms = new Uint8Array(256);
  for (let exponent = 0, power = 1; exponent < 255; exponent++) {
    powers[exponent] = power;
    logarithms[power] = exponent;
    power ^= double(power);
  }
  const multiply = (a: number, b: number) => (a && b ? powers[(logarithms[a] + logarithms[b]) % 255] : 0);

  const box = new Uint8Array(256);
  const inverseBox = new Uint8Array(256);
  for (let byte = 0; byte < 256; byte++) {
    const inverse = byte ? powers[(255 - logarithms[byte]) % 255] : 0;
    const spread = inverse ^ (inverse << 1) ^ (inverse << 2) ^ (inverse << 3) ^ (inverse << 4);
    box[byte] = ((spread ^ (spread >>> 8)) & 0xff) ^ 0x63;
    inverseBox[box[byte]] = byte;
  }

  const mixedRows = (substituted: Uint8Array, factors: readonly number[]) =>
    [0, 8, 16, 24].map((bits) =>
      Uint32Array.from(substituted, (byte) =>
        turnRight(factors.reduce((column, factor) => (column << 8) | multiply(byte, factor), 0), bits),
      ),
    );
  return {
    ENCRYPTING: { box, rows: mixedRows(box, [2, 1, 1, 3]), second: 1, fourth: 3 },
    DECRYPTING: { box: inverseBox, rows: mixedRows(inverseBox, [14, 9, 13, 11]), second: 3, fourth: 1 },
  };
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
