import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

/** What a page says when it was swiped to the right from its left edge. */
export const SWIPED_BACK = 'SWIPED_BACK';

const watchEdge = inPage((type: string, edge: number, distance: number) => {
  const page = window as PageWindow & { __edgeWatched?: boolean };
  if (page.__edgeWatched) return;
  page.__edgeWatched = true;

  let start: Touch | undefined;
  const quietly = { capture: true, passive: true };
  page.addEventListener(
    'touchstart',
    ({ touches }) => {
      start = touches.length === 1 && touches[0].screenX <= edge ? touches[0] : undefined;
    },
    quietly,
  );
  // What moves the page, or a wide table in it, is no way back.
  page.addEventListener('scroll', () => (start = undefined), quietly);
  page.addEventListener(
    'touchend',
    ({ changedTouches }) => {
      if (!start) return;
      const right = changedTouches[0].screenX - start.screenX;
      const isLevel = Math.abs(changedTouches[0].screenY - start.screenY) < right;
      start = undefined;
      if (right > distance && isLevel && page.ReactNativeWebView) page.ReactNativeWebView.postMessage(JSON.stringify({ type }));
    },
    quietly,
  );
});

/** The page itself watches for the swipe: anything laid over its edge would keep every other touch from it. */
export const EDGE_SWIPE_JS = callInPage(watchEdge, SWIPED_BACK, 28, 44);
