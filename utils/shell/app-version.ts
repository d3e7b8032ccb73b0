import * as Application from 'expo-application';
import Constants from 'expo-constants';
import * as Updates from 'expo-updates';
import { buildSettings } from './build-settings';

export const getAppVersion = (): string =>
  Application.nativeApplicationVersion || Constants.expoConfig?.version || '0.0.0';

/** The number of the installed build. A browser has none of its own. */
export const getAppBuild = (): string => Application.nativeBuildVersion || String(buildSettings.versionCode);

/** When the over-the-air update that is running was made; `null` when the app runs as it was installed. */
export function getUpdateCreatedAt(): Date | null {
  if (!Updates.isEnabled) return null;
  const manifest = Updates.manifest as { createdAt?: string } | undefined;
  const createdAt = Updates.createdAt ?? new Date(manifest?.createdAt ?? NaN);
  return isNaN(createdAt.getTime()) ? null : createdAt;
}

/** Below, equal or above: −1, 0 or 1. 1.10 is above 1.9, and 1.2 is 1.2.0. */
export function compareAppVersion(a: string | null | undefined, b: string | null | undefined): -1 | 0 | 1 {
  const [left, right] = [a, b].map((version) => (version || '0').split('.').map((part) => parseInt(part, 10) || 0));
  for (let at = 0; at < Math.max(left.length, right.length); at++) {
    const difference = (left[at] ?? 0) - (right[at] ?? 0);
    if (difference) return difference < 0 ? -1 : 1;
  }
  return 0;
}

/** Some of what the server offers needs a newer app. */
export interface VersionRequirement {
  min_app_version?: string | null;
  /** The oldest over-the-air update that will do. */
  min_update_created_at?: string | null;
}

export function meetsVersionRequirement(
  item: VersionRequirement | null | undefined,
  running = { version: getAppVersion(), updateCreatedAt: getUpdateCreatedAt() },
): boolean {
  if (item?.min_app_version && compareAppVersion(running.version, item.min_app_version) < 0) return false;
  const required = Date.parse(item?.min_update_created_at || '');
  return isNaN(required) || (running.updateCreatedAt !== null && running.updateCreatedAt.getTime() >= required);
}
