import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

/** A page that has reported nothing for so long is asked how far it is. */
const PROBE_DELAY = 1500;
/** The full bar is seen for a moment before it goes. */
const HIDE_DELAY = 180;

const tellStatus = inPage(() => {
  const { ReactNativeWebView: app } = window as PageWindow;
  const status = { __appWebViewLoadStatus: true, readyState: document.readyState, href: window.location.href };
  app?.postMessage(JSON.stringify(status));
});

export interface Bar {
  progress: number;
  isShown: boolean;
}

/** Follows the loading of a page. The page itself is asked too, since some never report their end. */
export function createLoadProgress(show: (bar: Bar) => void, inject: (script: string) => void) {
  let progress = 0;
  let hiding: ReturnType<typeof setTimeout> | undefined;
  let probing: ReturnType<typeof setTimeout> | undefined;

  function advance(to: number) {
    clearTimeout(hiding);
    progress = to;
    show({ progress, isShown: true });
  }
  function probeLater() {
    clearTimeout(probing);
    probing = setTimeout(inject, PROBE_DELAY, callInPage(tellStatus));
  }
  function stop() {
    clearTimeout(hiding);
    clearTimeout(probing);
  }
  function finish() {
    clearTimeout(probing);
    advance(1);
    hiding = setTimeout(() => {
      progress = 0;
      show({ progress, isShown: false });
    }, HIDE_DELAY);
  }

  return {
    start() {
      advance(0.02);
      probeLater();
    },
    report(reached: number) {
      if (!Number.isFinite(reached)) return;
      advance(Math.max(progress, Math.min(1, reached)));
      if (reached >= 1) finish();
      else probeLater();
    },
    finish,
    /** True when the message was the page's answer to the question above, which concerns nobody else. */
    takeMessage(message: string): boolean {
      const status = readStatus(message);
      if (!status) return false;
      if (status.readyState === 'complete') finish();
      else probeLater();
      return true;
    },
    stop,
  };
}

function readStatus(message: string): { readyState?: unknown } | null {
  try {
    const read = JSON.parse(message);
    return read?.__appWebViewLoadStatus === true ? read : null;
  } catch {
    return null;
  }
}
