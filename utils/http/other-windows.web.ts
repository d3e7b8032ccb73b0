import { stored } from '@/utils/storage/stored';
import type { SessionChange } from './session';

const { sessionChange } = stored;

/**
 * The browser's windows share the phone's store, and so the session. They hear of a change through it, too: so they find there
 * what was stored before.
 */
export const tellOtherWindows = (change: SessionChange) =>
  void sessionChange
    .set(change)
    .then(sessionChange.remove)
    .catch((error) => console.warn('The other windows don’t hear of the session:', error));

/** What this window shows and holds stays while `mayStay` says so. Else it begins anew: the next student would send it as their own. */
export const followOtherWindows = (mayStay: (change: SessionChange) => boolean) =>
  globalThis.addEventListener?.('storage', ({ key, newValue }) => {
    if (key === sessionChange.key && newValue && !mayStay(JSON.parse(newValue) as SessionChange)) location.replace('/');
  });

/** The session in which the page was left. */
let former: Promise<string | null>;
globalThis.addEventListener?.('pagehide', () => void (former = stored.token.get()));

// A page that the browser has kept whole for its Back button has heard of nothing meanwhile.
globalThis.addEventListener?.('pageshow', async ({ persisted }) => {
  if (persisted && (await former) !== (await stored.token.get())) location.reload();
});
