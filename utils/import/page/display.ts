import { callInPage, inPage } from '@/utils/shell/page-function';

/** How a school's page is laid out: many are made for a desktop only. */
interface PageDisplay {
  desktop: boolean;
  desktopWidth: number;
  /** Fits the desktop's width into the phone's window. */
  desktopInitialScale: number;
  zoom: number;
}

interface DisplayedWindow extends Window {
  __SCHEDULE_IMPORT_DISPLAY_CONFIG__?: PageDisplay;
  __APPLY_SCHEDULE_IMPORT_DISPLAY__?: () => void;
  __SCHEDULE_IMPORT_DISPLAY_OBSERVER__?: MutationObserver;
}

const display = inPage((wanted: PageDisplay) => {
  const page: DisplayedWindow = window;
  page.__SCHEDULE_IMPORT_DISPLAY_CONFIG__ = wanted;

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
    const id = '__schedule_import_display_style__';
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
    const config = page.__SCHEDULE_IMPORT_DISPLAY_CONFIG__;
    if (!document.head || !config) return;
    const { desktop, desktopWidth, desktopInitialScale, zoom } = config;
    const size = desktop
      ? `width=${desktopWidth}, initial-scale=${desktopInitialScale}`
      : 'width=device-width, initial-scale=1';
    setViewport(`${size}, minimum-scale=0.1, maximum-scale=5, user-scalable=yes`);
    setStyle(
      `html { zoom: ${zoom} !important; }` +
        (desktop ? ` html, body { min-width: ${desktopWidth}px !important; }` : ''),
    );
  }

  /** Some pages write their own viewport again after they have loaded. */
  function keep() {
    if (page.__SCHEDULE_IMPORT_DISPLAY_OBSERVER__ || !document.head) return;
    const observer = new MutationObserver(apply);
    observer.observe(document.head, { childList: true, subtree: true, attributes: true, attributeFilter: ['content'] });
    page.__SCHEDULE_IMPORT_DISPLAY_OBSERVER__ = observer;
  }

  function show() {
    apply();
    keep();
  }

  page.__APPLY_SCHEDULE_IMPORT_DISPLAY__ = apply;
  show();
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', show);
});

const DESKTOP_WIDTH = 1280;

/** `zoomPercent` 100 shows the page at its own size. */
export const buildDisplayScript = (desktop: boolean, zoomPercent: number, windowWidth: number) =>
  callInPage(display, {
    desktop,
    desktopWidth: DESKTOP_WIDTH,
    desktopInitialScale: Math.min(1, Math.max(1, Math.round(windowWidth)) / DESKTOP_WIDTH),
    zoom: zoomPercent / 100,
  });
