import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { isSignedOut } from '@/utils/http/session';

/** What is said when the server gives no reason, and what stands above the reason in place of "Error". */
export type FailureText = string | { title?: string; otherwise?: string };

/**
 * Says why something couldn't be done: in the server's words, or in `otherwise` where it answered without any. What never
 * got an answer says so in its own. Whoever has just read that their session has ended reads nothing more.
 */
export function tellFailure(error: unknown, failure: FailureText = {}) {
  if (isSignedOut(error)) return;
  const { title, otherwise } = typeof failure === 'string' ? { otherwise: failure } : failure;
  const ownWords = error instanceof Error && error.message.trim();
  toastError(getRequestErrorMessage(error, otherwise ?? (ownWords || translate('errors.unknown'))), title);
}
