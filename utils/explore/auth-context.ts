import { Platform } from 'react-native';
import { MOBILE_USER_AGENT } from '@/utils/browser/browser';
import { splitFragment, withoutSession } from '@/utils/browser/session-address';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/session';

/** Over https, or from our own server, which only a development build reaches without it. */
export const isSafeAddress = (url: URL): boolean =>
  url.protocol === 'https:' || url.origin === new URL(ENV.apiBaseUrl).origin;

/** Whether a page may learn whose phone it is on: "market.example", "*.market.example". */
export function isAuthContextHostAllowed(url: string, whitelist: unknown): boolean {
  if (!Array.isArray(whitelist) || !whitelist.length) return false;
  const page = new URL(url);
  const host = page.hostname.toLowerCase();
  return isSafeAddress(page) && whitelist.some((entry) => matches(host, String(entry ?? '').trim().toLowerCase()));
}

function matches(host: string, entry: string): boolean {
  const isAddress = entry.startsWith('https://');
  if (isAddress && !URL.canParse(entry)) return false;
  const name = isAddress ? new URL(entry).hostname : entry;
  return name.startsWith('*.') ? name.length > 2 && host.endsWith(name.slice(1)) : name !== '' && name === host;
}

/** Longer than a page that answers at all needs for it. */
const PATIENCE = 8_000;

/** Where an address leads in the end: a site that has moved sends its visitors elsewhere. Nothing when that can't be known. */
async function followAddress(address: string): Promise<string | undefined> {
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), PATIENCE);
  try {
    // Some sites have other addresses for phones.
    return (await fetch(address, { headers: { 'User-Agent': MOBILE_USER_AGENT }, signal: patience.signal })).url;
  } catch (error) {
    // A browser says nothing of other sites. On a phone the page itself wouldn't load either.
    if (Platform.OS === 'web') return undefined;
    throw error;
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Tells a trusted page the student's language and session. The token stands behind the "#", which no server sees: but
 * whatever page the address leads to reads it. One that isn't trusted, or isn't known, opens as for a guest.
 */
export async function appendWebViewAuthContext(url: string, language: string, whitelist: unknown): Promise<string> {
  if (!isAuthContextHostAllowed(url, whitelist)) throw new Error('AUTH_CONTEXT_HOST_NOT_ALLOWED');
  const read = (address: string) => {
    const page = new URL(address);
    page.searchParams.set('lang', language);
    page.searchParams.delete('token');
    return page;
  };
  const plain = read(url);
  const place = await followAddress(plain.href.replace(/#.*/, ''));
  if (!place || !isAuthContextHostAllowed(place, whitelist)) return plain.href;

  const page = read(place);
  page.hash ||= plain.hash;
  const token = await tokenManager.getToken();
  const [path, query] = splitFragment(page);
  query.set('appAuthContext', '1');
  if (token) query.set('token', token);
  else query.delete('token');
  page.hash = `${page.hash ? path : '/'}?${query}`;
  return page.href;
}

/** Leads the market's page to one conversation. */
export function routeMarketplaceConversation(url: string, conversationId: string): string {
  const page = new URL(url);
  const [, query] = splitFragment(page);
  query.set('id', conversationId);
  page.hash = `/pages/chat/chat?${query}`;
  return page.href;
}

/** An address with the student's session, and the hosts that may have it. */
interface SignedPage {
  url: string;
  address: string;
  whitelist: unknown;
}

let signed: SignedPage | undefined;

/**
 * Keeps the address with the token for the browser's screen, and answers with the one to open it with: what stands in a
 * route is seen, kept and passed on.
 */
export function handOverAddress(address: string, whitelist: unknown): string {
  const url = withoutSession(address);
  signed = { url, address, whitelist };
  return url;
}

export const getSignedPage = (url: string): SignedPage | undefined => (signed?.url === url ? signed : undefined);

export function forgetSignedPage() {
  signed = undefined;
}

/** Whether a page may go on to an address: with the session in it only to where it may be known. */
export function mayFollow({ address, whitelist }: SignedPage, next: string): boolean {
  const token = splitFragment(new URL(address))[1].get('token');
  const carriesToken = !!token && [token, encodeURIComponent(token)].some((secret) => next.includes(secret));
  return !carriesToken || isAuthContextHostAllowed(next, whitelist);
}
