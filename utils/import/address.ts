import { parseUrl } from './context';

/** What a keyboard or a copied text leaves unseen in an address. */
const UNSEEN = /[\u200B-\u200D\uFEFF\u00A0]/g;

/** A typed address as it can be opened; empty when nothing was typed. */
export function readTypedAddress(typed: string): string {
  const text = typed.replace(UNSEEN, '').trim();
  // "jw.school.example:8080" has a port, not a scheme.
  const hasScheme = /^[a-z][a-z\d+.-]*:(?!\d+([/?#]|$))/i.test(text);
  return !text || hasScheme ? text : `https://${text}`;
}

/** The services by which students find their school's system. */
const SEARCH_HOSTS = { chat: 'chat.baidu.com', web: 'bing.com' };

export const searchAddress = (schoolName: string) =>
  `https://${SEARCH_HOSTS.chat}/search?word=${encodeURIComponent(`${schoolName} 教务系统网址`.trim())}`;

/** A search page gets no scripts: there's nothing to import from it. */
export function isSearchPage(address: string): boolean {
  const host = `.${parseUrl(address)?.hostname.toLowerCase()}`;
  return Object.values(SEARCH_HOSTS).some((service) => host.endsWith(`.${service}`));
}
