/** What a share code follows in a message, whatever language the students speak. */
export const SHARE_PHRASE_MARKER = '【课表分享】';

/** A line that travels through any chat and brings the timetable along. */
export const buildSharePhrase = (code: string): string =>
  `${SHARE_PHRASE_MARKER}${code} 复制此消息打开MorvikApp即可导入课表`;

const CODE_IN_PHRASE = new RegExp(`${SHARE_PHRASE_MARKER}\\s*([A-Za-z0-9]+)`);

/** The share code in a copied text: after the marker, or standing alone. */
export function parseShareCodeFromText(text: unknown): string | null {
  if (typeof text !== 'string') return null;
  return CODE_IN_PHRASE.exec(text)?.[1] ?? /^\s*([A-Za-z0-9]{4,16})\s*$/.exec(text)?.[1] ?? null;
}
