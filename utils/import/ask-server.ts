import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { isSignedOut } from '@/utils/http/session';

/** For silent calls that the student waits for: nobody lands on the sign-in page without knowing why. */
export const tellSignedOut = <Reply>(call: Promise<Reply>): Promise<Reply> =>
  call.catch((error) => {
    if (isSignedOut(error)) toastInfo(translate('server.request.sessionExpired'));
    throw error;
  });

export const askServer = <Reply>(call: Promise<Reply>): Promise<Reply> => tellSignedOut(saved(call));
