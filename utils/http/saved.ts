import { translate } from '@/i18n/lookup';
import { type ApiResponse, RequestError, serverWords } from './request-error';
import { beginForAccount } from './session';

/**
 * The reply of a call, once the server has agreed. A refusal may come with a successful status: only `success` true is a
 * yes, and the error of anything else carries the server's own words. An answer that comes after its student has signed out
 * is nobody else's: the call fails then, silently.
 */
export async function saved<Reply>(call: Promise<Reply>): Promise<Reply> {
  const ensureSameAccount = beginForAccount();
  try {
    return agreed(await call);
  } finally {
    ensureSameAccount();
  }
}

function agreed<Reply>(reply: Reply): Reply {
  const answer = reply as Partial<ApiResponse> | null | undefined;
  // A file's text has no such field, and is there or not.
  if (typeof answer === 'object' && answer?.success !== true) {
    throw new RequestError(serverWords(answer) ?? translate('server.request.serverErrorRetry'), { data: answer });
  }
  return reply;
}

/** The records of such a reply; one without a list has none. */
export async function savedList<Item>(call: Promise<ApiResponse<Item[] | undefined>>): Promise<Item[]> {
  const { data } = await saved(call);
  return Array.isArray(data) ? data : [];
}

/** The same for a record that may be gone by now: false when the server doesn't have it any more. */
export async function reaches(call: Promise<ApiResponse>): Promise<boolean> {
  try {
    await saved(call);
    return true;
  } catch (error) {
    if ((error as Partial<RequestError>).response?.status === 404) return false;
    throw error;
  }
}
