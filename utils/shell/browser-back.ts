interface Stop {
  path: string;
  ask: () => void;
}

/** What keeps the browser from leaving a page, the newest last. */
const stops = new Set<Stop>();
let returning: Stop | undefined;

// A browser has already gone back when it tells: it returns, and that is told, too. The router mustn't hear of either, so
// this file is loaded before it begins to listen. A phone's back button comes through the router.
globalThis.addEventListener?.('popstate', (event) => {
  const newest = [...stops].at(-1);
  const returned = returning;
  // Whoever leaves a page above comes to this one.
  const isLeaving = newest && globalThis.location.pathname !== newest.path;
  if (!isLeaving && !returned) return;
  event.stopImmediatePropagation();
  returning = returned ? undefined : newest;
  // Asked only there, since the answer may lead to another page.
  if (returned) returned.ask();
  else globalThis.history.forward();
});

/** Called in place of going back from the page. Answers with the way to stop. */
export function insteadOfBrowserBack(path: string, ask: () => void): () => void {
  const stop = { path, ask };
  stops.add(stop);
  return () => void stops.delete(stop);
}

/** False for a moment after the app itself has gone back: the browser follows, and tells of it as of its own button. */
export const isBrowserAt = (path: string) => globalThis.location?.pathname === path;
