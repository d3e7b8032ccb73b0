export interface TextLineLimits {
  nameLines: number;
  roomLines: number;
  teacherLines: number;
}

interface CardTexts {
  /** The height of the card. */
  height: number;
  nameLineHeight: number;
  roomLineHeight: number;
  teacherLineHeight: number;
  hasRoom: boolean;
  hasTeacher: boolean;
  /** A card of another week says so in a line of its own. */
  notCurrentWeek?: boolean;
  /** Above and below all texts. */
  padding?: number;
  /** Above the first line of the room and of the teacher. */
  gap?: number;
}

/** The height of a line of a card's label. */
export const LABEL_LINE = 12;

/** Where a day of a full week is this wide, its card shows a label in one line; a longer one takes two. */
const LABEL_WIDTH = 44;

/** Letters of 10 points are about half as wide as Chinese, Japanese and Korean signs. */
export const countLabelLines = (label: string): number =>
  [...label].reduce((width, sign) => width + (/[\p{Script=Latin}[\]. ]/u.test(sign) ? 5.5 : 10), 0) > LABEL_WIDTH ? 2 : 1;

const OTHER_WEEK_LABEL = 14;

/** How many lines of its name, room and teacher a card has room for. */
export function getCourseTextLineLimits(card: CardTexts): TextLineLimits {
  const { height, nameLineHeight, roomLineHeight, teacherLineHeight, notCurrentWeek, padding = 4, gap = 1 } = card;
  const space = Math.max(nameLineHeight, height - padding - (notCurrentWeek ? OTHER_WEEK_LABEL : 0));
  let rest = space - nameLineHeight;
  const text = (lineHeight: number, lines: number) => ({
    lineHeight,
    lines,
    most: Math.max(1, Math.floor(space / lineHeight)),
  });
  const firstLine = (isShown: boolean, lineHeight: number) => {
    if (!isShown || rest < lineHeight + gap) return text(lineHeight, 0);
    rest -= lineHeight + gap;
    return text(lineHeight, 1);
  };
  const teacher = firstLine(card.hasTeacher, teacherLineHeight);
  const room = firstLine(card.hasRoom, roomLineHeight);
  const name = text(nameLineHeight, 1);

  // What is left goes round one line at a time, until the next text in turn doesn't fit.
  const inTurn = [teacher, name, room].filter(({ lines }) => lines > 0);
  while (inTurn.some(({ lines, most }) => lines < most) && rest >= 0) {
    for (const next of inTurn) {
      if (rest < next.lineHeight) rest = -1;
      else if (next.lines < next.most) {
        next.lines++;
        rest -= next.lineHeight;
      }
    }
  }
  return { nameLines: name.lines, roomLines: room.lines, teacherLines: teacher.lines };
}
