/** A page that has reported nothing for so long is asked how far it is. */
const PROBE_DELAY = 1500;
/** The full bar is seen for a moment before it goes. */
const HIDE_DELAY = 180;

/** Asks the page, through its message channel, whether it has loaded. */
const PROBE = `(function () {
  try {
    window.ReactNativeWebView && window.ReactNativeWebView.postMessage(JSON.stringify({
      __appWebViewLoadStatus: true,
      readyState: document.readyState || '',
      href: String(window.location.href || ''),
    }));
  } catch (error) {}
})();
true;`;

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
    probing = setTimeout(inject, PROBE_DELAY, PROBE);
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
