import { translate } from '@/i18n/lookup';

/** What the server answers with. Some operations add fields beside these. */
export interface ApiResponse<Data = unknown> {
  success: boolean;
  data: Data;
  message?: string;
  errorCode?: string;
  errorMessage?: string;
  /** Of lists: how many records there are, and which page this is. */
  total?: number;
  current?: number;
  pageSize?: number;
}

/** A reply as far as a failed call can still read it. */
export interface FailedReply {
  /** Absent when the server refused with a successful status, or in a stream already begun. */
  status?: number;
  data?: Partial<ApiResponse> | null;
}

/** Every call that fails ends in this error. Its message can be shown to the student. */
export class RequestError extends Error {
  override name = 'RequestError';

  constructor(
    message: string,
    /** Absent when the server hasn't answered. */
    readonly response?: FailedReply,
    /** Without an answer: whether the time ran out or the server couldn't be reached. */
    readonly code?: 'ECONNABORTED' | 'ERR_NETWORK',
  ) {
    super(message);
  }
}

export const noReply = (timedOut = false) =>
  new RequestError(
    translate('common.networkConnectionFailed'),
    undefined,
    timedOut ? 'ECONNABORTED' : 'ERR_NETWORK',
  );

/** The server's own words. It may refuse with a successful status; `errorMessage` is the clearer text. */
export function serverWords(reply: Partial<ApiResponse> | null | undefined): string | undefined {
  // What the server says of it is meant for its own staff.
  if (reply?.errorCode === 'ADMIN_REQUIRED') return translate('server.request.actionForbidden');
  return [reply?.errorMessage, reply?.message].find((text) => typeof text === 'string' && text.trim())?.trim();
}

/** What to tell the student about a failed call: the server's own words when it gave any. */
export function getRequestErrorMessage(error: unknown, fallback: string): string {
  const { response, message } = (error ?? {}) as Partial<RequestError>;
  return serverWords(response ? response.data : { message }) ?? fallback;
}

/** Whether the server has understood and said no: the same again would change nothing. After other failures it may. */
export function isRefusal(error: unknown): boolean {
  const { status = 400, data } = (error as Partial<RequestError> | undefined)?.response ?? {};
  return data?.success === false && status < 500 && status !== 401 && status !== 429;
}
