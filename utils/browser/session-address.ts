const SECRETS = ['token', 'appAuthContext'];

/** An address as it may be shown, shared or opened elsewhere: without whose page it is. */
export function withoutSession(address: string): string {
  if (!URL.canParse(address)) return address;
  const url = new URL(address);
  const [place, query] = splitFragment(url);
  if (SECRETS.some((name) => url.searchParams.has(name))) SECRETS.forEach((name) => url.searchParams.delete(name));
  if (SECRETS.some((name) => query.has(name))) {
    SECRETS.forEach((name) => query.delete(name));
    url.hash = query.size ? `${place}?${query}` : place;
  }
  return url.href;
}

/** Pages with an app of their own keep their place and its parameters behind the "#". */
export function splitFragment({ hash }: URL): [place: string, query: URLSearchParams] {
  const fragment = hash.slice(1);
  const at = fragment.indexOf('?');
  return at < 0 ? [fragment, new URLSearchParams()] : [fragment.slice(0, at), new URLSearchParams(fragment.slice(at + 1))];
}
