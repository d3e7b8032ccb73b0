/**
 * Writes ids and outside texts into an address, each as one segment: path`/api/posts/${id}`.
 * A text that would leave its segment is refused.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return texts.reduce((address, text, at) => address + segment(values[at - 1]) + text);
}

function segment(value: string | number): string {
  const text = String(value);
  if (text === '' || text === '.' || text === '..') throw new Error(`"${text}" can't stand in an address.`);
  return encodeURIComponent(text);
}
