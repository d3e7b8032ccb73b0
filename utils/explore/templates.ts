export type InputValues = Record<string, string>;

/** Fills `{{ name }}` with what the student gave, so that it stays one value of an address. */
export const fillTemplate = (text: string, values: InputValues, encode: (value: string) => string = encodeURIComponent): string =>
  text.replace(/\{\{\s*(\w+)\s*\}\}/g, (_, name: string) => encode(Object.hasOwn(values, name) ? values[name] : ''));

/** In a script the signs that end a text or call something are no letters either. */
export const encodeForScript = (value: string): string =>
  encodeURIComponent(value).replace(/[!'()*~]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

/** Puts parameters at the very end of an address; the empty ones are left out. */
export function appendActionParams(address: string, params: unknown, values: InputValues): string {
  if (typeof params !== 'object' || params === null) return address;
  const query = Object.entries(params)
    .map(([name, value]) => [encodeURIComponent(name), fillTemplate(textOf(value), values)])
    .filter(([, value]) => value)
    .map((pair) => pair.join('='))
    .join('&');
  return query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address;
}

const textOf = (value: unknown): string =>
  value == null ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value);
