import { router } from 'expo-router';
import type { UserProfile } from '@/api/user';
import { tokenManager } from '@/utils/http/request';
import { permissionTexts, requestNotificationPermissionWithExplanationAsync } from '@/utils/notification-scheduler';
import { giveUpPushToken, initAndSavePushToken } from '@/utils/notifications/push-registration';

const isIncomplete = (profile: UserProfile | undefined) =>
  profile?.need_complete_profile === true || profile?.profile_completed === false;

/**
 * What every way of signing in ends with: the phone remembers the student, who then goes on. Who has left the sign-in page
 * in the meantime stays where they are. `then` is the page's parameter: "back" leads back to where they were asked. From
 * what another student has begun there, both lead away.
 */
export async function completeSignIn(
  token: string,
  profile: UserProfile | undefined,
  isInFront: () => boolean,
  then?: string,
) {
  const mayGoBack = await tokenManager.setToken(token, profile);
  schedulePostLoginNotificationPermission();
  if (mayGoBack && !isInFront()) return;
  // What another student has begun doesn't wait below the questions either.
  if (!mayGoBack) leaveSignIn();
  if (isIncomplete(profile)) {
    const ask = mayGoBack ? router.replace : router.navigate;
    ask({ pathname: '/profile-complete', params: { from: 'login', then: mayGoBack ? then : undefined } });
  } else if (mayGoBack) {
    leaveSignIn(then);
  }
}

export function leaveSignIn(then?: string) {
  if (then === 'back' && router.canGoBack()) router.back();
  else router.dismissTo('/(tabs)');
}

/** Asked once the next screen has settled, whichever it is. */
function schedulePostLoginNotificationPermission() {
  setTimeout(async () => {
    const isAllowed = await requestNotificationPermissionWithExplanationAsync(permissionTexts());
    if (isAllowed) await initAndSavePushToken({ force: true });
  }, 1500);
}

/** Signs out on this phone. Nothing of the account stays on it. */
export async function signOut() {
  await tokenManager.removeToken();
  void giveUpPushToken();
  router.replace('/login');
}
