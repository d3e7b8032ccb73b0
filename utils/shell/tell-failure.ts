import { toastError } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { isSignedOut } from '@/utils/http/session';

/** Says why something couldn't be done, unless the student has just read that their session has ended. */
export function tellFailure(error: unknown, otherwise: string) {
  if (!isSignedOut(error)) toastError(getRequestErrorMessage(error, otherwise));
}
