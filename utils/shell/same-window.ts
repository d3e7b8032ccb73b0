/**
 * Keeps every link and new window of a page in the one web view. Runs before and after the page loads,
 * and holds once. Written as text, since compiled functions have none.
 */
export const FORCE_SAME_WINDOW_LINKS_JS = `(function () {
  if (window.__sameWindowLinks) return;
  window.__sameWindowLinks = true;

  function quietly(step) {
    return function () {
      try { return step.apply(this, arguments); } catch (error) {}
    };
  }
  function leaves(target) {
    var name = String(target || '').trim().toLowerCase();
    return name !== '' && name !== '_self';
  }
  function keep(link) {
    if (leaves(link.getAttribute('target'))) link.setAttribute('target', '_self');
  }
  var keepAll = quietly(function (root) {
    if (root.matches && root.matches('a[target], area[target]')) keep(root);
    if (root.querySelectorAll) root.querySelectorAll('a[target], area[target]').forEach(keep);
  });

  window.open = function (address) {
    quietly(function () { if (address) window.location.href = String(address); })();
    return window;
  };

  quietly(function () {
    var setAttribute = Element.prototype.setAttribute;
    Element.prototype.setAttribute = function (name, value) {
      var isLink = this.tagName === 'A' || this.tagName === 'AREA';
      var isTarget = isLink && String(name).toLowerCase() === 'target' && leaves(value);
      return setAttribute.call(this, name, isTarget ? '_self' : value);
    };
  })();

  document.addEventListener('click', quietly(function (event) {
    var link = event.target && event.target.closest && event.target.closest('a[href], area[href]');
    if (!link) return;
    keep(link);
    if (!leaves(link.target)) return;
    event.preventDefault();
    window.location.href = link.href;
  }), true);

  quietly(function () {
    new MutationObserver(function (changes) {
      changes.forEach(function (change) {
        if (change.type === 'attributes') keepAll(change.target);
        else change.addedNodes.forEach(function (node) { keepAll(node); });
      });
    }).observe(document, { subtree: true, childList: true, attributes: true, attributeFilter: ['target'] });
  })();
  keepAll(document);
})();
true;`;

interface PageHolder {
  readonly current: { injectJavaScript: (script: string) => void } | null;
}

/** Opens an address in the page's own place, as a click on a link would. */
export function navigateWebViewToUrl(webView: PageHolder, url: string) {
  if (!url) return;
  webView.current?.injectJavaScript(`(function (address) {
    try { window.location.assign(address); } catch (error) { window.location = address; }
  })(${JSON.stringify(url)});
  true;`);
}
