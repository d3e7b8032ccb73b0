import type { SessionChange } from './session';

const canTell = typeof document !== 'undefined' && typeof BroadcastChannel !== 'undefined';

/** The browser's windows share the phone's store, and so the session. An old browser's don't hear of each other. */
const windows = canTell ? new BroadcastChannel('session') : undefined;

export const tellOtherWindows = (change: SessionChange) => windows?.postMessage(change);

/** What this window still shows and holds of an account that has left begins anew: the next student would send it as their own. */
export const followOtherWindows = (follow: (awaited: SessionChange['awaited']) => void) =>
  windows?.addEventListener('message', ({ data }: MessageEvent<SessionChange>) =>
    data.isOtherAccount ? location.replace('/') : follow(data.awaited),
  );
