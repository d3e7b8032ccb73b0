import { createCipheriv, createHmac } from 'node:crypto';
import { decryptAES, decryptBlocks, encryptAES, encryptBlocks } from './cipher';
import { generateSignature } from './signature';

const bytes = (hex: string) => new Uint8Array(Buffer.from(hex, 'hex'));
const hex = (value: Uint8Array) => Buffer.from(value).toString('hex');

// The published Rijndael vectors for a block of 128 bits. Every longer key begins with the shorter ones.
const KEY = '2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe';
const PLAIN = '3243f6a8885a308d313198a2e0370734';

test.each([
  [128, '3925841d02dc09fbdc118597196a0b32'],
  [160, '231d844639b31b412211cfe93712b880'],
  [192, 'f9fb29aefc384a250340d833b87ebc00'],
  [224, '8faa8fe4dee9eb17caa4797502fc9d3f'],
  [256, '1a6e6c2c662e7da6501ffb62bc9e93f3'],
])('a key of %i bits gives the published block', (bits, cipher) => {
  const key = bytes(KEY.slice(0, bits / 4));
  const vector = new Uint8Array(16);
  expect(hex(encryptBlocks(bytes(PLAIN), key, vector))).toBe(cipher);
  expect(hex(decryptBlocks(bytes(cipher), key, vector))).toBe(PLAIN);
});

const settings = { secretKey: 'a key of twenty-eight bytes.', iv: 'fifteen letters' };

test('chaining, padding and text form are those of every other AES library', () => {
  const secretKey = 'the thirty-two bytes of this key';
  const aes = createCipheriv('aes-256-cbc', secretKey, `${settings.iv}\0`);
  const text = '一整块以上的文字: more than one block';
  const expected = aes.update(text, 'utf8', 'base64') + aes.final('base64');
  expect(encryptAES(text, { ...settings, secretKey })).toBe(expected);
});

test.each([
  ['a record', { email: 'lin@example.edu', nested: [1, null, '课表'] }],
  ['a text that fills its last block', 'sixteen letters!'],
  ['a text longer than one piece of Base64', '课'.repeat(20_000)],
])('%s comes back as it was', (_, value) => {
  expect(decryptAES(encryptAES(value, settings), settings)).toEqual(value);
});

test.each([
  ['no Base64', 'not base64!'],
  ['half a block', btoa('12345678')],
  ['nothing', ''],
  ['a text of another key', encryptAES('secret', { ...settings, secretKey: 'another key of twenty-eight.' })],
  ['an empty text', encryptAES('', settings)],
])('%s is refused', (_, cipherText) => {
  expect(() => decryptAES(cipherText, settings)).toThrow();
});

test('a signature covers method, path, time, nonce and the sorted body', () => {
  const signature = generateSignature(
    { method: 'post', path: '/api/login', timestamp: '17', nonce: 'n', body: { encrypted: true, data: 'x' } },
    'sign key',
  );
  const lines = 'POST\n/api/login\n17\nn\n{"data":"x","encrypted":true}';
  expect(signature).toBe(createHmac('sha256', 'sign key').update(lines).digest('hex'));
});
