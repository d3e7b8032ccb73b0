import type { SessionChange } from './session';

const canTell = typeof document !== 'undefined' && typeof BroadcastChannel !== 'undefined';

/** The browser's windows share the phone's store, and so the session. An old browser's don't hear of each other. */
const windows = canTell ? new BroadcastChannel('session') : undefined;

export const tellOtherWindows = (change: SessionChange) => windows?.postMessage(change);

/** What this window shows and holds stays while `mayStay` says so. Else it begins anew: the next student would send it as their own. */
export const followOtherWindows = (mayStay: (change: SessionChange) => boolean) =>
  windows?.addEventListener('message', ({ data }: MessageEvent<SessionChange>) => {
    if (!mayStay(data)) location.replace('/');
  });
