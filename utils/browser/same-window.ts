import { callInPage, inPage } from '@/utils/shell/page-function';

const keepInOneWindow = inPage(() => {
  const page = window as Window & { __sameWindowLinks?: boolean };
  if (page.__sameWindowLinks) return;
  page.__sameWindowLinks = true;

  const links = 'a, area';
  const nameOf = (target: unknown) => String(target || '').trim();
  /** Schools often have a menu whose links open in a frame beside it. */
  function findFrame(target: unknown): Window | null | undefined {
    const frames = Array.from(document.querySelectorAll<HTMLIFrameElement>('iframe, frame'));
    return frames.filter(({ name }) => name && name === nameOf(target))[0]?.contentWindow;
  }
  /** `_blank` and its like. Whether a name is a frame's shows at the click: the frame may come after the link. */
  const leaves = (target: unknown) => /^_(?!self$)/i.test(nameOf(target));
  const keep = (link: Element) => {
    if (leaves(link.getAttribute('target'))) link.setAttribute('target', '_self');
  };
  const keepAll = (node: Node) => {
    if (!(node instanceof Element || node instanceof Document)) return;
    if (node instanceof Element && node.matches(links)) keep(node);
    node.querySelectorAll(links).forEach(keep);
  };

  page.open = (address, target) => {
    const place = findFrame(target) || page;
    if (address) place.location.href = String(address);
    return place;
  };

  const setAttribute = Element.prototype.setAttribute;
  Element.prototype.setAttribute = function (name, value) {
    const isTarget = String(name).toLowerCase() === 'target' && this.matches(links);
    setAttribute.call(this, name, isTarget && leaves(value) ? '_self' : value);
  };

  document.addEventListener(
    'click',
    (event) => {
      const link = event.target instanceof Element && event.target.closest<HTMLAnchorElement>('a[href], area[href]');
      if (!link) return;
      if (findFrame(link.target)) return;
      link.target = '_self';
      // A page may watch over its links itself.
      if (nameOf(link.target).toLowerCase() === '_self') return;
      event.preventDefault();
      page.location.href = link.href;
    },
    true,
  );

  new MutationObserver((changes) =>
    changes.forEach(({ type, target, addedNodes }) =>
      type === 'attributes' ? keepAll(target) : addedNodes.forEach(keepAll),
    ),
  ).observe(document, { subtree: true, childList: true, attributes: true, attributeFilter: ['target'] });
  keepAll(document);
});

/** Keeps every link and new window of a page in the one web view. May run before and after the page loads. */
export const FORCE_SAME_WINDOW_LINKS_JS = callInPage(keepInOneWindow);

const openInPlace = inPage((address: string) => window.location.assign(address));

interface PageHolder {
  readonly current: { injectJavaScript: (script: string) => void } | null;
}

/** Opens an address in the page's own place, as a click on a link would. */
export function navigateWebViewToUrl(webView: PageHolder, url: string) {
  if (url) webView.current?.injectJavaScript(callInPage(openInPlace, url));
}
