import type { PageWindow } from '@/utils/shell/page-function';

/** A page on its way to another address, in browsers that tell of it. */
export interface NavigateEvent extends Event {
  navigationType: 'push' | 'replace' | 'reload' | 'traverse';
  destination: { url: string; sameDocument: boolean };
}

/** A page of the app's own origin in a frame: the only kind that scripts can be put into. */
export type FramePage = PageWindow &
  typeof globalThis & {
    navigation?: { addEventListener: (type: 'navigate', hear: (event: NavigateEvent) => void) => void };
  };

/** None while the frame shows a page of another origin, or the browser's own notice of a failure. */
export function pageOf(frame: HTMLIFrameElement | null): FramePage | null {
  const page = frame?.contentWindow as FramePage | null | undefined;
  try {
    return page?.document ? page : null;
  } catch {
    return null;
  }
}

export function runInPage(page: FramePage | null, script?: string) {
  if (!page || !script) return;
  try {
    page.eval(script);
  } catch (error) {
    console.warn('A script failed in the page:', error);
  }
}

/** No event tells of a new document in a frame before its own scripts run, so it is looked for this often. */
const LOOK_INTERVAL = 10;

/** Firefox and Safari say nothing of a page that can't be reached: after so long without one, the app asks for itself. */
const PATIENCE = 2000;

/** Tells of each document that the frame shows: as early as possible, and when it has loaded. */
export function followFrame(
  frame: HTMLIFrameElement,
  { begun, loaded }: { begun: (page: FramePage) => void; loaded: (page: FramePage | null) => void },
): () => void {
  let known: Document | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;

  function look() {
    const page = pageOf(frame);
    if (!page || page.document === known || page.location.href === 'about:blank') return;
    known = page.document;
    clearInterval(timer);
    page.addEventListener('pagehide', watch);
    begun(page);
  }
  function watch() {
    clearInterval(timer);
    timer = setInterval(look, LOOK_INTERVAL);
  }
  function onLoad() {
    clearTimeout(doubt);
    look();
    clearInterval(timer);
    loaded(pageOf(frame));
  }
  const doubt = setTimeout(() => {
    if (!known) fetch(frame.src, { method: 'HEAD' }).catch(() => frame.isConnected && !known && loaded(null));
  }, PATIENCE);

  watch();
  frame.addEventListener('load', onLoad);
  return () => {
    clearTimeout(doubt);
    clearInterval(timer);
    frame.removeEventListener('load', onLoad);
  };
}

/** The addresses seen in a frame. The browser's own history also holds the app's, so it can't serve. */
export function createVisits() {
  let addresses: string[] = [];
  let at = -1;
  let going: number | undefined;
  return {
    canGo: (by: -1 | 1) => addresses[at + by] !== undefined,
    /** The address to go to; the next visit is then a return, not a new one. */
    go(by: -1 | 1): string | undefined {
      if (addresses[at + by] !== undefined) going = at + by;
      return addresses[at + by];
    },
    /** `isNew` is false when the page only gives its place another address. */
    visit(address: string, isNew = true) {
      if (going !== undefined) at = going;
      else if (!isNew && at >= 0) addresses[at] = address;
      else if (addresses[at] !== address) addresses = [...addresses.slice(0, ++at), address];
      going = undefined;
    },
  };
}
