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

/** Tells a trusted page the student's language and session. The token stands behind the "#", which no server sees. */
export async function appendWebViewAuthContext(url: string, language: string, whitelist: unknown): Promise<string> {
  if (!isAuthContextHostAllowed(url, whitelist)) throw new Error('AUTH_CONTEXT_HOST_NOT_ALLOWED');
  const page = new URL(url);
  page.searchParams.set('lang', language);
  page.searchParams.delete('token');

  const token = await tokenManager.getToken();
  const [place, query] = splitFragment(page);
  query.set('appAuthContext', '1');
  if (token) query.set('token', token);
  else query.delete('token');
  page.hash = `${page.hash ? place : '/'}?${query}`;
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

let signed: { url: string; address: string } | undefined;

/**
 * Keeps the address with the token for the browser's screen, and answers with the one to open it with: what stands in a
 * route is seen, kept and passed on.
 */
export function handOverAddress(address: string): string {
  const url = withoutSession(address);
  signed = { url, address };
  return url;
}

export const getHandedAddress = (url: string): string => (signed?.url === url ? signed.address : url);

export function forgetHandedAddress() {
  signed = undefined;
}
