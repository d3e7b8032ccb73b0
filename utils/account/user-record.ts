import type { UserProfile } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';

/**
 * Keeps what the server has said of the student. An answer that arrives after signing out is
 * dropped: the phone must not remember somebody who has left. A full store takes back nothing that the server has done.
 */
export async function rememberProfile(
  askedWith: string | null,
  change: (known: UserProfile | null) => UserProfile,
) {
  try {
    if (askedWith && (await tokenManager.getToken()) === askedWith) await stored.userInfo.update(change);
  } catch (error) {
    console.warn('The profile could not be remembered:', error);
  }
}
