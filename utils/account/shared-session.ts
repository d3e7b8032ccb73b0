import { documentSharesApi } from '@/api/document-shares';
import { userApi, type UserProfile } from '@/api/user';
import { translate } from '@/i18n/lookup';
import { confirm } from '@/utils/dialogs';
import { TOKEN_CONFIG } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { leaveSignIn } from './sign-in';

/** Then the document opens without an answer. */
const PATIENCE = 8_000;

/**
 * A web page hands its document over together with its session. Any page can send such a link with the session of its
 * author, who would then read what the student keeps in that account: so the student decides whose it is.
 */
export async function offerSharedSession(token: string) {
  if (await tokenManager.getToken()) return;
  const tooLate = new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE, undefined));
  const owner = await Promise.race([findOwner(token), tooLate]);
  if (!owner) return;

  // The whole address: of a shortened one, the author of a forged link could have the double.
  const address = owner.email ?? '';
  const isOwn = await confirm({
    title: translate('login.signInAs', { name: owner.nickname || address || (owner._id ?? owner.id ?? '') }),
    message: [address, translate('login.signInAsHint')].filter(Boolean).join('\n\n'),
    confirmText: translate('login.loginButton'),
  });
  if (!isOwn || (await tokenManager.getToken())) return;
  // What another student has begun doesn't wait below the document.
  if (!(await tokenManager.setToken(token, owner))) leaveSignIn();
}

async function findOwner(token: string): Promise<UserProfile | undefined> {
  const { headerKey, prefix } = TOKEN_CONFIG;
  const options = { headers: { [headerKey]: `${prefix} ${token}` }, timeout: PATIENCE };
  try {
    const { data: session } = await saved(documentSharesApi.getSession(options));
    return session?.isLoggedIn === true ? (await saved(userApi.getProfile(options))).data : undefined;
  } catch {
    return undefined;
  }
}
