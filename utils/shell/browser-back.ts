/** Called in place of going back from a page. */
let page: { path: string; ask: () => void } | undefined;
let isReturning = false;

// A browser has already gone back when it tells: it returns, and that is told, too. The router mustn't hear of either, so
// this file is loaded before it begins to listen. A phone's back button comes through the router.
globalThis.addEventListener?.('popstate', (event) => {
  // Whoever leaves a page above comes to this one.
  const isLeaving = page && globalThis.location.pathname !== page.path;
  if (!isLeaving && !isReturning) return;
  event.stopImmediatePropagation();
  isReturning = !isReturning;
  if (!isReturning) return;
  globalThis.history.forward();
  page?.ask();
});

/** Answers with the way to stop. */
export function insteadOfBrowserBack(path: string, ask: () => void): () => void {
  page = { path, ask };
  return () => void (page = undefined);
}
