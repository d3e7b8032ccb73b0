import { userApi, type AuthorisationCode } from '@/api/user';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { authorizeWithDouyinNativeAsync, isDouyinAuthCancelled } from '@/modules/douyin-auth';
import { whileAway } from './while-away';

/**
 * Leads the student to Douyin, and answers with what our server can check; with nothing when they turned back there.
 * `texts` says what went wrong, `onReturn` that they are back and may begin anew.
 */
export async function askDouyin(
  texts: Record<'notConfigured' | 'incomplete' | 'invalid', TextKey>,
  onReturn: () => void,
): Promise<AuthorisationCode | undefined> {
  const reply = await userApi.requestDouyinLogin();
  const asked = reply.data?.state ?? reply.state;
  if (!reply.success || !asked) throw new Error(reply.errorMessage || translate(texts.notConfigured));

  try {
    const answer = authorizeWithDouyinNativeAsync({ scope: 'user_info', state: asked });
    const { code, state } = await whileAway(answer, onReturn);
    // Any other app or page can send the answer that its author got, for a request of their own.
    if (code && (state || asked) === asked) return { code, state: asked };
  } catch (error) {
    if (isDouyinAuthCancelled(error)) return undefined;
    throw new Error((error as Error).message || translate(texts.incomplete), { cause: error });
  }
  throw new Error(translate(texts.invalid));
}
