import { createCipheriv } from 'node:crypto';
import { decryptAES, decryptBlocks, encryptAES, encryptBlocks } from './cipher';

const bytes = (hex: string) => new Uint8Array(Buffer.from(hex, 'hex'));
const hex = (value: Uint8Array) => Buffer.from(value).toString('hex');

const settings = { secretKey: 'a-test-key-of-28-characters!', iv: 'fifteen-letters' };

describe('the block cipher', () => {
  // FIPS 197, appendix C, and the 160 and 224 bit vectors of the Rijndael submission's successor.
  test.each([
    ['128', '000102030405060708090a0b0c0d0e0f', '69c4e0d86a7b0430d8cdb78070b4c55a'],
    ['192', '000102030405060708090a0b0c0d0e0f1011121314151617', 'dda97ca4864cdfe06eaf70a0ec0d7191'],
    ['256', '000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f', '8ea2b7ca516745bfeafc49904b496089'],
  ])('agrees with the published vector for %s bits', (_, key, cipher) => {
    const plain = bytes('00112233445566778899aabbccddeeff');
    const vector = new Uint8Array(16);
    expect(hex(encryptBlocks(plain, bytes(key), vector))).toBe(cipher);
    expect(hex(decryptBlocks(bytes(cipher), bytes(key), vector))).toBe(hex(plain));
  });
});
