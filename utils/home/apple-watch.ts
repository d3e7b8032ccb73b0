import type { TextKey } from '@/i18n/texts';
import { stored } from '@/utils/storage/stored';

export interface AppleWatchStatus {
  /** Whether this phone can speak to an Apple Watch at all. */
  supported: boolean;
  activationState: string;
  isPaired: boolean;
  isWatchAppInstalled: boolean;
  isReachable: boolean;
  syncState: 'never' | 'pending' | 'success' | 'failed';
  hasCurrentTimetable: boolean;
  /** The table that the watch has confirmed last. */
  lastSuccessfulTableName?: string;
  /** The table that was sent last. */
  lastQueuedTableName?: string;
  /** Seconds since 1970. */
  lastSuccessfulAt?: number;
  syncErrorCode?: string;
}

/** Android phones have no way to the watch, so all of this is fixed but the timetable. */
export async function getAppleWatchStatus(): Promise<AppleWatchStatus> {
  const tableIds = await Promise.all([stored.currentTableId.get(), stored.defaultTableId.get()]);
  return {
    supported: false,
    activationState: 'unsupported',
    isPaired: false,
    isWatchAppInstalled: false,
    isReachable: false,
    syncState: 'never',
    hasCurrentTimetable: tableIds.some(Boolean),
  };
}

/** Tells the listener of every change, of which there are none here; answers with the way to stop. */
export const subscribeAppleWatchStatus = (_listener: (status: AppleWatchStatus) => void) => () => {};

/** False when nothing was sent. */
export const syncCurrentTimetableToAppleWatch = async (): Promise<boolean> => false;

/** What a student has to do before a timetable can go to the watch. */
export function getSyncObstacle(status: AppleWatchStatus | undefined): TextKey | undefined {
  if (!status?.supported) return 'appleWatch.unsupported';
  if (!status.isPaired) return 'appleWatch.pairRequired';
  if (!status.isWatchAppInstalled) return 'appleWatch.installRequired';
  return status.hasCurrentTimetable ? undefined : 'appleWatch.noSchedule';
}
