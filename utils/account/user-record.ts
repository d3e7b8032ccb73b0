import { userApi, type UserProfile } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { withoutGaps } from '@/utils/http/reply';
import { isRefusal, type ApiResponse } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { inAccountTurn, isSignedOut } from '@/utils/http/session';
import { isChanged } from '@/utils/shell/leave-question';
import { stored } from '@/utils/storage/stored';

/**
 * Changes the student's profile on the server, one change after another, so that the last one holds. When the answer fails
 * to come, the server is asked whether it did.
 */
export const saveProfile = (changes: Partial<UserProfile>): Promise<ApiResponse<UserProfile>> =>
  inAccountTurn('profile', () =>
    saved(userApi.updateProfile(changes)).catch(async (error) => {
      const found = isRefusal(error) || isSignedOut(error) ? undefined : await userApi.getProfile().catch(() => undefined);
      // What was emptied isn't in the answer.
      if (!found?.data || isChanged(found.data, withoutGaps({ ...found.data, ...changes }))) throw error;
      return { ...found, message: undefined };
    }),
  );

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
