import type { UserProfile } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';

/**
 * Keeps what the server has said of the student. An answer that arrives after signing out is
 * dropped: the phone must not remember somebody who has left.
 */
export async function rememberProfile(
  askedWith: string | null,
  change: (known: UserProfile | null) => UserProfile,
) {
  if (askedWith && (await tokenManager.getToken()) === askedWith) await stored.userInfo.update(change);
}
