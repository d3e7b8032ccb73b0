import type { ExtractedPage } from './page/runtime';

/**
 * Leaves out what tells nothing of a timetable. Pages can have several megabytes, so every pattern looks at each
 * sign only once or twice.
 */
export function cleanHTML(html: string): string {
  try {
    const styleless = cut(cut(html, /<style/gi, /<\/style>/gi), /<script/gi, /<\/script>/gi);
    const bare = joinSpaces(styleless)
      .replace(/ style ?= ?(?:"[^"']*"|'[^"']*')/gi, '')
      .replace(/ on\w+ ?= ?(?:"[^"']*"|'[^"']*')/gi, '')
      .replace(/<input(?:[^<>"]|"[^"]*")*>/gi, withoutPassword);
    return cut(joinSpaces(bare), /<!--/g, /-->/g, (comment) => /^<!-- ?IFRAME/.test(comment)).trim();
  } catch (error) {
    console.warn('清理HTML失败:', error);
    return html;
  }
}

/**
 * Many pages write down in themselves what is typed, and some students press the button before they have signed in. Whoever
 * looks at what they typed has turned the field into one for any text.
 */
const withoutPassword = (field: string) =>
  /="[^"]*(passw|pwd|密码)/i.test(field) ? field.replace(/ value="[^"]*"/gi, '') : field;

/** Single blanks, most of a page's, are passed over. */
const joinSpaces = (text: string) => text.replace(/ \s+|[^\S ]\s*/g, ' ');

/** Cuts out each stretch from an opening to the next ending. One that never ends stays. */
function cut(text: string, opening: RegExp, ending: RegExp, stays: (stretch: string) => boolean = () => false) {
  let kept = '';
  let at = 0;
  for (;;) {
    opening.lastIndex = at;
    const start = opening.exec(text)?.index;
    if (start === undefined) break;
    ending.lastIndex = opening.lastIndex;
    if (!ending.exec(text)) break;
    kept += text.slice(at, start);
    if (stays(text.slice(start, ending.lastIndex))) kept += text.slice(start, ending.lastIndex);
    at = ending.lastIndex;
  }
  return kept + text.slice(at);
}

/** A page and its frames as the one text that the server reads. */
export function joinPage({ mainHTML, iframes }: Pick<ExtractedPage, 'mainHTML' | 'iframes'>): string {
  const frames = iframes.map(
    ({ src, location, html }, place) =>
      `\n<!-- IFRAME ${place}: src=${src}, location=${location || 'N/A'} -->\n${cleanHTML(html)}`,
  );
  return cleanHTML(mainHTML) + (frames.length ? `\n<!-- IFRAME CONTENTS -->\n${frames.join('')}` : '');
}
