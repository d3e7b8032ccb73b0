/** File systems take 255; what tells two files of one name apart needs some of them. */
const MOST_BYTES = 240;

const bytesOf = (text: string) => new TextEncoder().encode(text).length;

/** The name and its ending with the dot. */
export function splitName(name: string): [stem: string, ending: string] {
  const dot = name.lastIndexOf('.');
  return dot > 0 && name.length - dot <= 16 ? [name.slice(0, dot), name.slice(dot)] : [name, ''];
}

/** Shortens a name that is too long for a file; its ending stays. A Chinese character has three bytes there. */
export function fitName(name: string): string {
  const [stem, ending] = splitName(name);
  const signs = [...stem.slice(0, MOST_BYTES)];
  while (signs.length > 1 && bytesOf(signs.join('') + ending) > MOST_BYTES) signs.pop();
  return signs.join('') + ending;
}
