import { router } from 'expo-router';
import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';

/** Leads a guest to sign in, and then back to where they are: what they have begun there waits for them. */
export const signInAndReturn = () => router.navigate('/login?then=back');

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
