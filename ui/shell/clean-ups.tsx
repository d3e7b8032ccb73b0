import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect } from 'react';
import { translate } from '@/i18n/lookup';
import { cleanUserInfoAvatar } from '@/utils/account/avatar-path';
import { stored } from '@/utils/storage/stored';

/** Forgets a profile picture that no phone can show. */
export function CleanupInvalidAvatarData() {
  useEffect(() => {
    cleanStoredAvatar().catch((error) => console.error(translate('profile.avatarCleanupFailed'), error));
  }, []);
  return null;
}

async function cleanStoredAvatar() {
  const profile = await stored.userInfo.get();
  if (!profile) return;
  const { cleaned, needsCleanup } = cleanUserInfoAvatar(profile);
  if (needsCleanup) await stored.userInfo.set(cleaned);
}

/** An early version kept passwords of school pages in plain text; no phone may still hold them. */
export function CleanupLegacyWebViewPasswords() {
  useEffect(() => {
    removeLegacyPasswords().catch((error) => console.warn('Old passwords could not be removed:', error));
  }, []);
  return null;
}

async function removeLegacyPasswords() {
  if ((await stored.legacyPasswordsCleared.get()) === '1') return;
  const keys = await AsyncStorage.getAllKeys();
  await AsyncStorage.multiRemove(keys.filter((key) => /^webview-password:(page|host):/.test(key)));
  await stored.legacyPasswordsCleared.set('1');
}
