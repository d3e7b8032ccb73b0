import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { isSignedOut } from '@/utils/http/session';

/**
 * Says why something couldn't be done: in the server's words, else in `otherwise`, else in the error's own. Whoever has
 * just read that their session has ended reads nothing more.
 */
export function tellFailure(error: unknown, otherwise?: string, title?: string) {
  if (isSignedOut(error)) return;
  const ownWords = error instanceof Error && error.message.trim();
  toastError(getRequestErrorMessage(error, otherwise ?? (ownWords || translate('errors.unknown'))), title);
}
