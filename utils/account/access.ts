import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { signInAndReturn, tokenManager } from '@/utils/http/session';

/**
 * Whether an action that needs an account may go on: `if (!(await ensureSignedIn())) return;`. A guest is led to sign
 * in and told why; `silent` is for a page that already says so.
 */
export async function ensureSignedIn({ silent = false } = {}): Promise<boolean> {
  if (await tokenManager.getToken()) return true;
  if (!silent) toastError(translate('profile.loginFirst'));
  signInAndReturn();
  return false;
}
