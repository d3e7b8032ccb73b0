import { decryptAES, isEncryptedPayload } from './cipher';
import { CRYPTO_CONFIG } from './config';
import { patchServerMessages } from './server-messages';

/** A reply as callers read it: deciphered, and in the student's language. */
export function readReply(body: unknown): unknown {
  return patchServerMessages(isEncryptedPayload(body) ? decipher(body) : body);
}

function decipher(body: { data: string }): unknown {
  try {
    return decryptAES(body.data, CRYPTO_CONFIG);
  } catch (error) {
    console.error('A reply could not be deciphered:', error);
    return body;
  }
}
