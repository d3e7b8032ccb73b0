import axios, { isAxiosError } from 'axios';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { hasPrivacyConsentAsync } from '@/utils/shell/consent';
import { freshStamp } from './address';
import { appHeaders } from './app-headers';
import { encryptAES } from './cipher';
import { CRYPTO_CONFIG, ENV, TOKEN_CONFIG } from './config';
import { isSuccess, readAnswer } from './reply';
import { type ApiResponse, noReply, RequestError, serverWords } from './request-error';
import { authorize, handleExpiredSession, handleTerminalAccountState, isTerminalAccountState } from './session';
import { generateSignatureHeaders } from './signature';
import { postWithSSE } from './stream';

export { getRequestErrorMessage, RequestError } from './request-error';
export type { ApiResponse } from './request-error';
export { tokenManager } from './session';

export interface RequestOptions {
  params?: Record<string, string | number | undefined>;
  /** With an `Authorization` of its own a call speaks for another session, and leaves the phone's alone. */
  headers?: Record<string, string>;
  /** Milliseconds for the whole call, in place of the 15 seconds that somebody waits. */
  timeout?: number;
  /** The body of a DELETE. */
  data?: unknown;
  /** The answer is a file's text instead of a record. What isn't such a file the caller must tell. */
  responseType?: 'text';
  /** Enciphers the body and signs the call. */
  encrypt?: boolean;
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** `Extra` names what a reply carries beside the usual fields. */
type Reply<Data, Extra> = Promise<ApiResponse<Data> & Extra>;

/**
 * Every call to the API server. The client says that the session has ended, the screen everything else: `tellFailure`. A
 * call resolves with what the server answered with a successful status, even when `success` is false in it: `saved` turns
 * such a refusal into a failure. Anything else in place of an answer has failed.
 */
export const request = {
  get: <Data = unknown, Extra = unknown>(path: string, options?: RequestOptions) =>
    send('GET', path, options?.data, options) as Reply<Data, Extra>,
  post: <Data = unknown, Extra = unknown>(path: string, body?: unknown, options?: RequestOptions) =>
    send('POST', path, body, options) as Reply<Data, Extra>,
  put: <Data = unknown, Extra = unknown>(path: string, body?: unknown, options?: RequestOptions) =>
    send('PUT', path, body, options) as Reply<Data, Extra>,
  delete: <Data = unknown, Extra = unknown>(path: string, options?: RequestOptions) =>
    send('DELETE', path, options?.data, options) as Reply<Data, Extra>,
  postWithSSE,
};

async function send(method: Method, path: string, body: unknown, options: RequestOptions = {}): Promise<unknown> {
  const { params, headers, timeout = ENV.timeout, responseType, encrypt = false } = options;
  const usesPhoneSession = !headers?.[TOKEN_CONFIG.headerKey];
  const known = await introduce(path, usesPhoneSession);
  const sealed = encrypt && body ? seal(method, path, body) : { body };
  const begun = performance.now();

  let status: number;
  let data: ReturnType<typeof readAnswer>;
  try {
    const response = await axios.request<unknown>({
      method,
      url: path,
      baseURL: ENV.apiBaseUrl,
      params: { ...params, _t: freshStamp(), ...sealed.params },
      headers: { 'Content-Type': 'application/json', ...headers, ...known.headers, ...sealed.headers },
      data: sealed.body,
      timeout,
      validateStatus: () => true,
    });
    status = response.status;
    if (responseType === 'text' && isSuccess(status) && typeof response.data === 'string') return response.data;
    data = readAnswer(status, response.data);
  } catch (failure) {
    if (!isAxiosError(failure)) throw failure;
    // On a phone, a call whose time has run out looks like a lost connection.
    throw noReply(failure.code === 'ECONNABORTED' || performance.now() - begun >= timeout);
  }

  if (isSuccess(status)) return data;
  const error = new RequestError(serverWords(data) ?? translate(describeStatus(status)), { status, data });
  if (usesPhoneSession) await react(error, known.token);
  throw error;
}

/** Stands in where the server said nothing. */
function describeStatus(status: number): TextKey {
  if (status === 403) return 'server.request.actionForbidden';
  if (status === 429) return 'server.request.tooManyRequests';
  return status >= 500 ? 'server.request.serverErrorRetry' : 'server.request.networkAbnormalRetry';
}

/** What a refusal does to the whole app; the caller learns of it in any case. */
async function react({ message, response }: RequestError, token: string | null | undefined) {
  const { status, data } = response ?? {};
  if (status === 401) await handleExpiredSession(token);
  if (status === 403 && isTerminalAccountState(data?.errorCode)) await handleTerminalAccountState(message, token);
}

/** Who calls, from where: nothing of it leaves the phone before the student has agreed. */
async function introduce(path: string, usesPhoneSession: boolean): ReturnType<typeof authorize> {
  if (!(await hasPrivacyConsentAsync())) return { headers: {} };
  const { token, headers } = usesPhoneSession ? await authorize(path) : { headers: {} };
  return { token, headers: { ...headers, ...(await appHeaders()) } };
}

interface SealedCall {
  body?: unknown;
  params?: Record<string, string>;
  headers?: Record<string, string>;
}

/** Enciphers a body and signs the call. A GET has no body, so that its cipher text goes into the query. */
function seal(method: Method, path: string, body: unknown): SealedCall {
  const data = encryptAES(body, CRYPTO_CONFIG);
  const envelope = method === 'GET' ? undefined : { encrypted: true, data };
  const url = axios.getUri({ baseURL: ENV.apiBaseUrl, url: path });
  return {
    body: envelope,
    params: envelope ? undefined : { _encrypted: data },
    headers: {
      'x-encrypted-request': 'true',
      ...generateSignatureHeaders(method, url, envelope, CRYPTO_CONFIG.signKey),
    },
  };
}
