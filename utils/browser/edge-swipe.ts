import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

/** What a page says when it was swiped to the right from its left edge. */
export const SWIPED_BACK = 'SWIPED_BACK';

const watchEdge = inPage((type: string, edge: number, distance: number) => {
  const page = window as PageWindow & { __edgeWatched?: boolean };
  const root = document.documentElement as HTMLElement | null;
  if (!root || page.__edgeWatched) return;
  page.__edgeWatched = true;
  // Some browsers go back by such a swipe themselves: then it would be two steps.
  root.style.overscrollBehaviorX = 'none';

  /** As the finger sees it, however large the page is shown. */
  const fromEdge = ({ clientX }: Touch) => {
    const view = page.visualViewport;
    return view ? (clientX - view.offsetLeft) * view.scale : clientX;
  };
  let start: Touch | undefined;
  const quietly = { capture: true, passive: true };
  page.addEventListener(
    'touchstart',
    ({ touches }) => {
      start = touches.length === 1 && fromEdge(touches[0]) <= edge ? touches[0] : undefined;
    },
    quietly,
  );
  // What moves the page, or a wide table in it, is no way back.
  page.addEventListener('scroll', () => (start = undefined), quietly);
  page.addEventListener(
    'touchend',
    ({ changedTouches: [end] }) => {
      if (!start) return;
      const isLevel = Math.abs(end.clientY - start.clientY) < end.clientX - start.clientX;
      const isFar = fromEdge(end) - fromEdge(start) > distance;
      start = undefined;
      if (isLevel && isFar && page.ReactNativeWebView) page.ReactNativeWebView.postMessage(JSON.stringify({ type }));
    },
    quietly,
  );
});

/** The page itself watches for the swipe: anything laid over its edge would keep every other touch from it. */
export const EDGE_SWIPE_JS = callInPage(watchEdge, SWIPED_BACK, 28, 44);
