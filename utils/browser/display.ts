import { callInPage, inPage } from '@/utils/shell/page-function';

/** How a page is laid out: many are made for a desktop only. */
interface PageDisplay {
  desktop: boolean;
  desktopWidth: number;
  /** Fits the desktop's width into the phone's window. */
  desktopInitialScale: number;
  zoom: number;
}

/** What the script leaves in the page, so that a later one finds it. */
type DisplayedWindow = Window & Record<string, PageDisplay | MutationObserver | (() => void) | undefined>;

const display = inPage((name: string, wanted: PageDisplay) => {
  const page = window as unknown as DisplayedWindow;
  const mark = name.toUpperCase();
  const configName = `__${mark}_DISPLAY_CONFIG__`;
  const observerName = `__${mark}_DISPLAY_OBSERVER__`;
  page[configName] = wanted;

  function setViewport(content: string) {
    let tags = document.querySelectorAll('meta[name="viewport" i]');
    if (!tags.length) {
      const tag = document.createElement('meta');
      tag.setAttribute('name', 'viewport');
      document.head.appendChild(tag);
      tags = document.querySelectorAll('meta[name="viewport" i]');
    }
    tags.forEach((tag) => {
      if (tag.getAttribute('content') !== content) tag.setAttribute('content', content);
    });
  }

  function setStyle(rules: string) {
    const id = `__${name}_display_style__`;
    let style = document.getElementById(id);
    if (!style) {
      style = document.createElement('style');
      style.id = id;
      document.head.appendChild(style);
    }
    if (style.textContent !== rules) style.textContent = rules;
  }

  function apply() {
    // The newest wish counts, whichever call is heard.
    const config = page[configName] as PageDisplay | undefined;
    if (!document.head || !config) return;
    const { desktop, desktopWidth, desktopInitialScale, zoom } = config;
    const size = desktop
      ? `width=${desktopWidth}, initial-scale=${desktopInitialScale}`
      : 'width=device-width, initial-scale=1';
    setViewport(`${size}, minimum-scale=0.1, maximum-scale=5, user-scalable=yes`);
    // In a frame the viewport counts for nothing, and the page would stand there in its full width.
    const scale = desktop && window.parent !== window ? desktopInitialScale : 1;
    setStyle(
      `html { zoom: ${zoom * scale} !important; }` +
        (desktop ? ` html, body { min-width: ${desktopWidth}px !important; }` : ''),
    );
  }

  /** Some pages write their own viewport again after they have loaded. */
  function keep() {
    if (page[observerName] || !document.head) return;
    const observer = new MutationObserver(apply);
    observer.observe(document.head, { childList: true, subtree: true, attributes: true, attributeFilter: ['content'] });
    page[observerName] = observer;
  }

  function show() {
    apply();
    keep();
  }

  page[`__APPLY_${mark}_DISPLAY__`] = apply;
  show();
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', show);
});

const DESKTOP_WIDTH = 1280;

/** `name` names what the script leaves in the page; `zoomPercent` 100 shows the page at its own size. */
export const buildDisplayScript = (name: string, desktop: boolean, zoomPercent: number, windowWidth: number) =>
  callInPage(display, name, {
    desktop,
    desktopWidth: DESKTOP_WIDTH,
    desktopInitialScale: Math.min(1, Math.max(1, Math.round(windowWidth)) / DESKTOP_WIDTH),
    zoom: zoomPercent / 100,
  });
