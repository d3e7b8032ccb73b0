import { isRunningInExpoGo } from 'expo';

export type Notifications = typeof import('expo-notifications');

let loaded: Promise<Notifications | null> | undefined;

/** What the phone knows of notifications, loaded on first use; null where there are none. */
export function getSafeNotificationsAsync(): Promise<Notifications | null> {
  loaded ??= isRunningInExpoGo() ? Promise.resolve(null) : import('expo-notifications').catch(() => null);
  return loaded;
}
