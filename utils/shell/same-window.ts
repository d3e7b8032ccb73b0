import { callInPage, inPage } from './page-function';

const keepInOneWindow = inPage(() => {
  const page = window as Window & { __sameWindowLinks?: boolean };
  if (page.__sameWindowLinks) return;
  page.__sameWindowLinks = true;

  const links = 'a, area';
  const leaves = (target: string | null) => !['', '_self'].includes((target || '').trim().toLowerCase());
  const keep = (link: Element) => {
    if (leaves(link.getAttribute('target'))) link.setAttribute('target', '_self');
  };
  const keepAll = (node: Node) => {
    if (!(node instanceof Element || node instanceof Document)) return;
    if (node instanceof Element && node.matches(links)) keep(node);
    node.querySelectorAll(links).forEach(keep);
  };

  page.open = (address) => {
    if (address) page.location.href = String(address);
    return page;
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
      keep(link);
      // A page may watch over its links itself.
      if (!leaves(link.target)) return;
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
