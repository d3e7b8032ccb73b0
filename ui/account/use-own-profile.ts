import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { userApi, type UserProfile } from '@/api/user';
import { useUnreadCount } from '@/ui/providers/unread-count';
import { cleanUserInfoAvatar } from '@/utils/account/avatar-path';
import { rememberProfile } from '@/utils/account/user-record';
import { tokenManager } from '@/utils/http/request';
import { useAccountNumber, useSessionNumber } from '@/utils/http/session';
import { createRuns, type Run } from '@/utils/shell/runs';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored } from '@/utils/storage/stored';

/**
 * The student, each time the screen is shown: first as this phone knows them, then as the server
 * does. `null` is a guest; until the phone has been asked there is nothing.
 */
export function useOwnProfile() {
  const { refresh: refreshUnread } = useUnreadCount();
  const account = useAccountNumber();
  const [seen, setSeen] = useState<{ account: number; profile: UserProfile | null }>();
  const [runs] = useState(createRuns);

  async function load(isAsked = false) {
    const run = runs.start();
    try {
      await showProfile(run, (profile) => setSeen({ account, profile }));
      await refreshUnread();
    } catch (error) {
      console.warn('The profile could not be loaded:', error);
      if (isAsked) tellFailure(error);
    }
  }

  const isFocused = useIsFocused();
  // In another window of the browser, a student signs in and out while this tab is looked at.
  const session = useSessionNumber();
  const begin = useEffectEvent(() => load());
  useEffect(() => {
    if (isFocused) void begin();
  }, [isFocused, session]);

  // The next student never meets the last one here.
  const profile = seen?.account === account ? seen.profile : undefined;
  return { profile, reload: () => load(true), renew: () => load() };
}

async function showProfile(run: Run, setProfile: (found: UserProfile | null) => void) {
  const show = (found: UserProfile | null) => run.isCurrent() && setProfile(found);
  const token = await tokenManager.getToken();
  const known = token ? await stored.userInfo.get() : null;
  const { cleaned = null, needsCleanup = false } = known ? cleanUserInfoAvatar(known) : {};
  show(cleaned);
  if (cleaned && needsCleanup) await rememberProfile(token, () => cleaned);
  if (!token) return;

  const { success, data } = await userApi.getProfile();
  if (!success || !data || !run.isCurrent()) return;
  const fresh = cleanUserInfoAvatar(data).cleaned;
  const signedIn = data.isLoggedIn !== false;
  show(signedIn ? fresh : null);
  await (signedIn ? rememberProfile(token, () => fresh) : stored.userInfo.remove());
}
