import { callInPage, inPage, type PageWindow } from '@/utils/shell/page-function';

/** One of the frames of the top document. */
export interface FrameUrl {
  index: number;
  src: string;
  /** `null` for a page of another origin, which can't be read. */
  location: string | null;
}

export interface ExtractedFrame {
  /** Counts all frames that can be read, each before those inside it. */
  index: number;
  id: string;
  src: string;
  location: string;
  html: string;
}

/** A school's page as the server reads it. */
export interface ExtractedPage {
  localParseRequestId: string | null;
  mainHTML: string;
  iframes: ExtractedFrame[];
  url: string;
  iframeUrls: FrameUrl[];
  title: string;
}

/** Any page can say that it's been read. */
export function isExtractedPage(data: unknown): data is ExtractedPage {
  const { mainHTML, iframes } = (data ?? {}) as Partial<ExtractedPage>;
  return (
    typeof mainHTML === 'string' && Array.isArray(iframes) && iframes.every((frame) => typeof frame?.html === 'string')
  );
}

interface SchoolWindow extends PageWindow {
  __SCHEDULE_IMPORT_IMAGE_RESULT_SUPPORTED__?: boolean;
  __SCHEDULE_IMPORT_RUNTIME_INSTALLED__?: boolean;
  __SCHEDULE_IMPORT_IFRAME_MONITOR_INSTALLED__?: boolean;
  __SCHEDULE_IMPORT_IFRAME_MONITOR_TIMER__?: number;
  extractHTML?: (localParseRequestId?: string | null, attempt?: number) => void;
}

const runtime = inPage(() => {
  const page: SchoolWindow = window;
  // Tells the school's script that a picture of the timetable will do, too.
  page.__SCHEDULE_IMPORT_IMAGE_RESULT_SUPPORTED__ = true;
  if (page.__SCHEDULE_IMPORT_RUNTIME_INSTALLED__) return;
  page.__SCHEDULE_IMPORT_RUNTIME_INSTALLED__ = true;

  /** Old pages have a library that makes a text of every list. */
  function keepLists(this: Record<string, unknown>, key: string, value: unknown) {
    return Array.isArray(this[key]) ? this[key] : value;
  }
  function post(type: string, data: object, attempt?: number) {
    if (page.ReactNativeWebView) page.ReactNativeWebView.postMessage(JSON.stringify({ type, attempt, data }, keepLists));
  }

  const framesIn = (root: Document) =>
    (Array.from(root.querySelectorAll('iframe')) as (HTMLIFrameElement | HTMLFrameElement)[]).concat(
      Array.from(root.querySelectorAll('frame')),
    );

  function frameUrls() {
    const found: FrameUrl[] = [];
    framesIn(document).forEach((frame, index) => {
      const src = frame.getAttribute('src') || '';
      try {
        const inner = frame.contentWindow?.document;
        if (inner) found.push({ index, src, location: inner.location ? inner.location.href : '' });
      } catch {
        found.push({ index, src, location: null });
      }
    });
    return found;
  }

  /** Three levels of frames hold everything that schools build. */
  function frameContents(root: Document, level = 1, found: ExtractedFrame[] = []) {
    framesIn(root).forEach((frame) => {
      let inner: Document;
      try {
        inner = frame.contentWindow!.document;
        found.push({
          index: found.length,
          id: frame.id || '',
          src: frame.getAttribute('src') || '',
          location: inner.location ? inner.location.href : '',
          html: inner.documentElement.outerHTML,
        });
      } catch {
        return;
      }
      if (level < 3) frameContents(inner, level + 1, found);
    });
    return found;
  }

  function watchFrames() {
    if (page.__SCHEDULE_IMPORT_IFRAME_MONITOR_INSTALLED__) return;
    page.__SCHEDULE_IMPORT_IFRAME_MONITOR_INSTALLED__ = true;
    const tell = () => post('iframeChanged', { url: location.href, iframeUrls: frameUrls() });
    let known = JSON.stringify(frameUrls());
    page.__SCHEDULE_IMPORT_IFRAME_MONITOR_TIMER__ = window.setInterval(() => {
      const now = JSON.stringify(frameUrls());
      if (now === known) return;
      known = now;
      tell();
    }, 500);
    framesIn(document).forEach((frame) => frame.addEventListener('load', () => setTimeout(tell, 100)));
  }

  function begin() {
    post('pageReady', { url: location.href, iframeUrls: frameUrls() });
    watchFrames();
  }

  page.extractHTML = (localParseRequestId, attempt) => {
    try {
      const data: ExtractedPage = {
        localParseRequestId: localParseRequestId || null,
        mainHTML: document.documentElement.outerHTML,
        iframes: frameContents(document),
        url: location.href,
        iframeUrls: frameUrls(),
        title: document.title,
      };
      post('htmlExtracted', data, attempt);
    } catch (error) {
      post('error', { message: `Extract HTML failed: ${(error as Error).message}` }, attempt);
    }
  };

  if (document.readyState === 'complete') begin();
  else window.addEventListener('load', begin);
  post('scriptInjected', { success: true });
});

/** Tells how far the page is, and gives its HTML when asked. Goes into every page of the school, and holds once. */
export const PAGE_RUNTIME = callInPage(runtime);

const status = inPage(() => {
  const page: SchoolWindow = window;
  try {
    const ready = typeof page.extractHTML === 'function';
    const data = { ready, url: location.href, readyState: document.readyState };
    page.ReactNativeWebView!.postMessage(JSON.stringify({ type: 'scriptStatus', data }));
  } catch {}
});

/** Asks whether the runtime stands in the page, in case its own message was lost. */
export const STATUS_PROBE = callInPage(status);

const arrival = inPage((attempt: number, looks: number) => {
  const isComing = (page: Document): boolean =>
    page.readyState === 'loading' ||
    Array.from(page.querySelectorAll<HTMLIFrameElement>('iframe, frame')).some((frame) => {
      try {
        const inner = frame.contentWindow!.document;
        // Until the school has answered, it holds an empty page that looks complete. Without an address it may stay so for good.
        const isAsked = frame.src.indexOf(location.origin) === 0 && !!frame.getAttribute('src')!.trim();
        return (isAsked && inner.URL === 'about:blank') || isComing(inner);
      } catch {
        return false;
      }
    });
  (function look() {
    if (looks-- > 0 && isComing(document)) return void setTimeout(look, 200);
    const answer = { type: 'scriptStatus', attempt, data: { ready: true } };
    (window as PageWindow).ReactNativeWebView!.postMessage(JSON.stringify(answer));
  })();
});

/** Asks for a word once the page and its frames are there to their end, or after 8 seconds: half a page holds half a timetable. */
export const awaitPage = (attempt: number) => callInPage(arrival, attempt, 40);

const extraction = inPage((attempt: number) => {
  const page: SchoolWindow = window;
  if (typeof page.extractHTML === 'function') return page.extractHTML(null, attempt);
  const data = { message: 'Extract function not found' };
  page.ReactNativeWebView!.postMessage(JSON.stringify({ type: 'error', attempt, data }));
});

/** Asks for the page's HTML. The answer carries the attempt's number. */
export const requestHtml = (attempt: number) => callInPage(extraction, attempt);
