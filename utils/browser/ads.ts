import { buildSettings } from '@/utils/shell/build-settings';
import { callInPage, inPage } from '@/utils/shell/page-function';

interface AdFilter {
  hosts: string[];
  /** Advertises at "/aclk" of its subdomains. */
  searchHost: string;
}

const FILTER: AdFilter = {
  hosts: buildSettings.advertisingHosts.split(/[\s,]+/).filter(Boolean),
  searchHost: buildSettings.searchAdHost,
};

/** Whether an address belongs to the advertising that pages bring along. */
export function isGoogleAdsUrl(url: string, { hosts, searchHost }: AdFilter = FILTER): boolean {
  if (!URL.canParse(url)) return false;
  const { hostname, pathname } = new URL(url);
  const host = hostname.toLowerCase();
  return (
    hosts.some((one) => host === one || host.endsWith(`.${one}`)) ||
    (searchHost !== '' && host.endsWith(`.${searchHost}`) && pathname.toLowerCase().includes('/aclk'))
  );
}

const blockAds = inPage(({ hosts, searchHost }: AdFilter) => {
  const page = window as Window & typeof globalThis & { __adRequestsBlocked?: boolean };
  if (page.__adRequestsBlocked) return;
  page.__adRequestsBlocked = true;

  function isBlocked(address: unknown): boolean {
    try {
      const { hostname, href } = new URL(String(address), document.baseURI);
      const host = hostname.toLowerCase();
      const isIn = (one: string) => host.slice(-one.length - 1) === `.${one}`;
      return (
        hosts.some((one) => host === one || isIn(one)) ||
        (searchHost !== '' && isIn(searchHost) && href.toLowerCase().indexOf('/aclk') >= 0)
      );
    } catch {
      return false;
    }
  }
  /** What a page lacks, or has locked, stays as it is. */
  function tryTo(change: () => void) {
    try {
      change();
    } catch {}
  }

  tryTo(() => {
    const fetch = page.fetch;
    page.fetch = (input, options) =>
      isBlocked(input instanceof Request ? input.url : input)
        ? Promise.reject(new Error('blocked'))
        : fetch.call(page, input as RequestInfo, options);
  });
  tryTo(() => {
    const blocked = new WeakSet<XMLHttpRequest>();
    const { open, send } = XMLHttpRequest.prototype;
    XMLHttpRequest.prototype.open = function (this: XMLHttpRequest, ...args: unknown[]) {
      if (isBlocked(args[1])) blocked.add(this);
      else blocked.delete(this);
      return open.apply(this, args as Parameters<typeof open>);
    } as typeof open;
    XMLHttpRequest.prototype.send = function (body) {
      if (blocked.has(this)) this.abort();
      else send.call(this, body);
    };
  });
  tryTo(() => {
    const sendBeacon = navigator.sendBeacon;
    navigator.sendBeacon = (address, data) => isBlocked(address) || sendBeacon.call(navigator, address, data);
  });
  tryTo(() => {
    const setAttribute = Element.prototype.setAttribute;
    Element.prototype.setAttribute = function (name, value) {
      if (/^(src|href)$/i.test(name) && isBlocked(value)) return;
      setAttribute.call(this, name, value);
    };
  });
  const addressed: [{ prototype: Element }, string][] = [
    [HTMLImageElement, 'src'],
    [HTMLScriptElement, 'src'],
    [HTMLIFrameElement, 'src'],
    [HTMLLinkElement, 'href'],
    [HTMLAnchorElement, 'href'],
  ];
  addressed.forEach(([{ prototype }, name]) =>
    tryTo(() => {
      const property = Object.getOwnPropertyDescriptor(prototype, name)!;
      Object.defineProperty(prototype, name, {
        ...property,
        set(value) {
          if (!isBlocked(value)) property.set!.call(this, value);
        },
      });
    }),
  );
});

/** Keeps a page from asking for advertising. May run before and after the page loads. */
export const AD_REQUEST_BLOCKER_JS = callInPage(blockAds, FILTER);
