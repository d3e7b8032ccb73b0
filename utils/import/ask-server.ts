import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';
import type { RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { isTerminalAccountState } from '@/utils/http/session';

/** The client has ended the session, and leads to the sign-in page. */
export function isSignedOut(error: unknown): boolean {
  const { status, data } = (error as RequestError).response ?? {};
  return status === 401 || (status === 403 && isTerminalAccountState(data?.errorCode));
}

/** For silent calls that the student waits for: nobody lands on the sign-in page without knowing why. */
export const tellSignedOut = <Reply>(call: Promise<Reply>): Promise<Reply> =>
  call.catch((error) => {
    if (isSignedOut(error)) toastInfo(translate('server.request.sessionExpired'));
    throw error;
  });

export const askServer = <Reply>(call: Promise<Reply>): Promise<Reply> => tellSignedOut(saved(call));
