/** What is read as one sign: its accents, the shade of its skin, and whatever is joined to an emoji. */
const SIGN = /\p{RI}{2}|.(?:\p{M}|\p{EMod}|\u200D.)*/gsu;

/** As many whole signs as have room in so many units of text: an emoji alone has two or more. */
export function beginning(text: string, length: number): string {
  let start = '';
  for (const [sign] of text.matchAll(SIGN)) {
    if (start.length + sign.length > length) break;
    start += sign;
  }
  return start;
}
