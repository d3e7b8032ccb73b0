import { decryptAES, isEncryptedPayload } from './cipher';
import { CRYPTO_CONFIG } from './config';
import { type ApiResponse, noReply } from './request-error';
import { patchServerMessages } from './server-messages';

/** These end a session, lock a student out or say that a record is gone. */
const DECISIVE = [401, 403, 404];

export const isSuccess = (status: number) => status >= 200 && status < 300;

/**
 * What our server answered, deciphered and in the student's language; `null` when it refused without a word. Only a
 * record is an answer: a café's network sends its own sign-in page in place of it, with any status, and what can't be
 * deciphered says nothing. Both fail like a lost connection, so that nobody takes them for a yes or a no.
 */
export function readAnswer(status: number, body: unknown): Partial<ApiResponse> | null {
  const answer = isEncryptedPayload(body) ? decipher(body) : body;
  if (isRecord(answer)) return patchServerMessages(withoutGaps(answer));
  if (isSuccess(status) || (body && DECISIVE.includes(status))) throw noReply();
  return null;
}

const isRecord = (value: unknown): value is Partial<ApiResponse> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/**
 * Old records hold `null` where newer ones leave a field out, and lists read from a school's page have empty entries. To
 * the app neither is there, so that no screen meets a `null`.
 */
export function withoutGaps<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.filter((entry) => entry != null).map(withoutGaps) as Value;
  if (!isRecord(value)) return value;
  const filled = Object.entries(value).filter(([, field]) => field != null);
  return Object.fromEntries(filled.map(([name, field]) => [name, withoutGaps(field)])) as Value;
}

function decipher(body: { data: string }): unknown {
  try {
    return decryptAES(body.data, CRYPTO_CONFIG);
  } catch (error) {
    console.error('A reply could not be deciphered:', error);
    return null;
  }
}
