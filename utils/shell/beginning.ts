/** The beginning of a text; a sign made of two units, as an emoji, is never cut in half. */
export const beginning = (text: string, length: number) => text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');
