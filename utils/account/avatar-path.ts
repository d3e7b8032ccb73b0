import type { UserProfile } from '@/api/user';

/** Early versions stored where a picture lay on the phone; no other phone can show that. */
export const isValidAvatarPath = (path: unknown): boolean =>
  typeof path !== 'string' || /^https?:\/\//.test(path) || !/^\.|%|assets|file:|\\/.test(path);

export function cleanAvatarPath(path: unknown): string | undefined {
  if (typeof path !== 'string' || !path) return undefined;
  if (isValidAvatarPath(path)) return path;
  console.warn('[Avatar Cleanup] 清理无效的头像路径:', path);
  return undefined;
}

/** The record without an avatar that only ever was a file of some phone. */
export function cleanUserInfoAvatar(profile: UserProfile): { cleaned: UserProfile; needsCleanup: boolean } {
  if (isValidAvatarPath(profile.avatar)) return { cleaned: profile, needsCleanup: false };
  console.warn('[Avatar Cleanup] 检测到无效的头像路径:', profile.avatar);
  const { avatar, ...cleaned } = profile;
  return { cleaned, needsCleanup: true };
}
