/** Called in place of going back. */
let ask: (() => void) | undefined;
let isReturning = false;

// A browser has already gone back when it tells: it returns, and that is told, too. The router mustn't hear of either, so
// this file is loaded before it begins to listen. A phone's back button comes through the router.
globalThis.addEventListener?.('popstate', (event) => {
  if (!ask && !isReturning) return;
  event.stopImmediatePropagation();
  isReturning = !isReturning;
  if (!isReturning) return;
  globalThis.history.forward();
  ask?.();
});

/** Answers with the way to stop. */
export function insteadOfBrowserBack(asked: () => void): () => void {
  ask = asked;
  return () => void (ask = undefined);
}
