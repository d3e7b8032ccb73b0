import Constants from 'expo-constants';
import { buildSettings } from './build-settings';

const SCHEME = 'vuq://';

/** The app's answer to a shortcut of the phone; it leads nowhere. */
export const SHORTCUT_DONE = 'vuq://shortcut-done';

/** A text without a scheme is a path. Nothing when it is no link at all. */
function parse(link: string): URL | undefined {
  try {
    return new URL(link.includes('://') ? link : `path://${link.replace(/^\/+/, '')}`);
  } catch {
    return undefined;
  }
}

/**
 * Where a link of ours leads, as the router reads it: `vuq://login` and `vuq:///login` are the same page. What we let pass
 * as one page must not open another.
 */
const linkPathOf = ({ host, pathname }: URL) => ((host && `/${host}`) + pathname).replace(/\/$/, '');

/** What a link may open. A path with a file's ending is a file. */
const isInAppPath = (path: string) =>
  /^\/(\(tabs\)|schedule)/.test(path)
    ? !/\.\w+$/.test(path)
    : ['/document-detail', '/profile-complete', '/login', '/marketplace-chat'].includes(path);

const isDocument = (path: string) => path === '/document-detail';

/** The answer of another app that was asked who the student is. It goes to the sign-in, not to a page. */
export function isAuthCallbackUrl(link: string): boolean {
  const { douyinClientKey: clientKey, douyinCallbackHost: callbackHost } = buildSettings;
  const url = parse(link);
  if (!url) return !!callbackHost && link.includes(`${callbackHost}/oauth`);
  return (
    (!!clientKey && url.protocol === `${clientKey}:`) ||
    (!!callbackHost && url.host === callbackHost && url.pathname === '/oauth') ||
    url.host === 'oauth-callback' ||
    url.pathname === '/oauth-callback'
  );
}

/**
 * A link as its readers on the way might come to see it: decoded more than once, without the signs that they drop. What
 * counts here is plain ASCII; anything else stays as it is, so that no broken sign hides the rest.
 */
function plain(link: string): string {
  let text = link;
  for (let round = 0; round < 5; round++) {
    text = text.replace(/%([0-7][\da-f])/gi, (_, code) => String.fromCharCode(parseInt(code, 16)));
  }
  return text.replace(/[\0-\x1f]/g, '').replace(/\\/g, '/').toLowerCase();
}

/**
 * Whether a link names, anywhere in it, a file that only this app can read: whoever sends the link could have it
 * uploaded. What the student opens lies where other apps can read it too.
 */
export function namesPrivateFile(link: string): boolean {
  const text = plain(link);
  if (/(^|[/:=])\.\.([/?#&]|$)/.test(text)) return true;
  const ownId = Constants.expoConfig?.android?.package ?? SCHEME;
  return text.split(/[?&=#]/).some((part) => {
    const [, scheme, host = '', path] = /^[+ ]*(?:(file|content):(?:\/\/([^/]*))?)?(\/.*)?$/.exec(part) ?? [];
    if (scheme === 'content') return host.includes(ownId);
    const folders = path?.split('/').filter((folder) => folder && folder !== '.') ?? [];
    return ['data', 'data_mirror', 'dev', 'proc'].includes(folders[0]) || folders.includes(ownId);
  });
}

/** The file that a link of ours names; nothing when it names a page. */
function fileOf(link: string, url: URL): string | undefined {
  const path = linkPathOf(url);
  return link.startsWith(SCHEME) && path && !isInAppPath(path) ? `file://${path}${url.search}` : undefined;
}

export const isFileLink = (link: string) => /^(file|content):\/\//.test(link);

/** What the router opens for a link that the system hands over; `null` for nothing. Links to its pages stay as they are. */
export function routeOfSystemLink(link: string): string | null {
  const url = parse(link);
  if (isAuthCallbackUrl(link) || namesPrivateFile(link)) return null;
  // QQ answers its sign-in by one, which its module takes. Other apps can also send `vuq:/page` and `any://page`, of which
  // the router would open any page.
  const isForeign = /^[a-z][\w+.-]*:/i.test(link) && !link.startsWith(SCHEME) && !isFileLink(link);
  if (link.startsWith(SHORTCUT_DONE) || isForeign) return null;
  const file = isFileLink(link) ? link : url && fileOf(link, url);
  if (file) return namesPrivateFile(file) ? null : `/file-open?uri=${encodeURIComponent(file)}`;
  // The document itself follows, once it is clear who opens it.
  if (url ? isDocument(linkPathOf(url)) : /^\/document-detail(\?|$)/.test(link)) return '/(tabs)';
  return link;
}

/** The page that a link of ours opens, as a path with its query. */
export function vuqUrlToInAppPath(link: string): string | undefined {
  if (!link.startsWith(SCHEME) || link.startsWith(SHORTCUT_DONE) || isAuthCallbackUrl(link)) return;
  const url = parse(link);
  if (!url || namesPrivateFile(link)) return;
  const path = linkPathOf(url);
  if (!isInAppPath(path)) return;
  // Only the tab itself lies among the tabs: `/schedule-import` is a page above them.
  const page = path.replace(/^\/\(tabs\)(?=\/schedule-)/, '').replace(/^(?=\/schedule(\/|$))/, '/(tabs)');
  return page + url.search;
}

/** Whether a path is that of a tab, with or without the name of their group. */
export const isTabPath = (path: string) => /^(\/\(tabs\))?\/?(schedule|explore|profile)?(\?|$)/.test(path);

/**
 * Whether a link of ours opens among the tabs or right above them, where no other page stays open. One that names no page
 * opens the first tab.
 */
export const closesPages = (link: string) =>
  /^vuq:\/+($|[?#])/.test(link) || /^\/(\(tabs\)|document-detail)/.test(vuqUrlToInAppPath(link) ?? '');

/** A document's link may carry the session of the web page that it was opened from. */
export function takeDocumentToken(link: string): { link: string; token?: string } {
  const url = link.startsWith(SCHEME) ? parse(link) : undefined;
  const token = url && isDocument(linkPathOf(url)) && url.searchParams.get('token')?.trim();
  if (!token) return { link };
  url.searchParams.delete('token');
  return { link: url.href, token };
}
