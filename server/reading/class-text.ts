import type { WeekRule } from '@/utils/timetable/visibility';

/** Class periods in a row. */
export interface Periods {
  startNode: number;
  step: number;
  /** Where clock times are told in place of periods. */
  startTime?: string;
  endTime?: string;
}

/** When a class meets, as far as its text tells it. */
export interface Time {
  weeks?: (Omit<WeekRule, 'type'> & Partial<WeekRule>)[];
  /** Odd or even, for all weeks that don't say it themselves. */
  type?: WeekRule['type'];
  days?: number[];
  periods?: Periods[];
}

type Piece =
  | string
  | (Time & {
      /** A range without a word to it. It stays a text where the weeks are told elsewhere. */
      range?: string;
      /** What follows is another time. */
      ends?: boolean;
    });

export interface ClassText {
  courseName: string;
  /** Several when the class changes its weeks, day, room or teacher. */
  times: (Time & { teacher: string; room: string })[];
  /** It says something of its weeks that isn't understood here. */
  isVague: boolean;
}

const TRADITIONAL = '週節單雙禮課師時間點樓館場廳區備註稱號';
const SIMPLIFIED = '周节单双礼课师时间点楼馆场厅区备注称号';

/** The same text in simplified Chinese with half-width signs and one sort of dash, comma and bracket, each in its place. */
export const plain = (text: string): string =>
  text
    .replace(/[\uff01-\uff5e]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0))
    .replace(new RegExp(`[${TRADITIONAL}]`, 'g'), (sign) => SIMPLIFIED[TRADITIONAL.indexOf(sign)])
    .replace(/[‐‑‒–—―~～〜∼−至到]/g, '-')
    .replace(/[、&]/g, ',')
    .replace(/[[{【〔]/g, '(')
    .replace(/[\]}】〕]/g, ')')
    .replace(/\s/g, ' ');

const DIGITS = '零一二三四五六七八九十';
const NUMERAL = '(?:二?十[一二三四五六七八九]?|[一二三四五六七八九])';
const NUMERALS = `${NUMERAL}(?:[-–~～至到、,，]?第?${NUMERAL}){0,9}`;
const SPELLED = new RegExp(`(?<![周週期拜])${NUMERALS}(?=[大小]?[节節])|(?<=[第前])${NUMERALS}(?=[周週])`, 'g');

/** "第三四节" and "第3.4节" as "第3,4节", "第十一周" as "第11周", "1 to 8" as "1-8" */
const inFigures = (text: string) =>
  text.replace(/(?<=\d) (?:to|à|a) (?=\d)/gi, '-').replace(/(?<=\d)\.(?=\d{1,2} ?[节節])/g, ',').replace(SPELLED, (numbers) =>
    numbers.replace(new RegExp(NUMERAL, 'g'), (one, at: number) => {
      const [tens, ones] = one.includes('十') ? one.split('十') : ['零', one];
      const isFollowed = DIGITS.includes(numbers[at + one.length] ?? '-');
      return `${DIGITS.indexOf(tens || '一') * 10 + DIGITS.indexOf(ones || '零')}${isFollowed ? ',' : ''}`;
    }),
  );

const numberOfDay = (sign: string) => (sign === '天' ? 7 : '一二三四五六日'.indexOf(sign) + 1);

/** The first and last number of each part of a list; nothing when they make no sense. */
function rangesIn(list: string): [number, number][] | undefined {
  const ranges = list.split(',').map((part): [number, number] => {
    const numbers = part.match(/\d{1,2}/g)?.map(Number) ?? [0];
    return [numbers[0], numbers[numbers.length - 1]];
  });
  return ranges.every(([first, last]) => first > 0 && last >= first && last <= 60) ? ranges : undefined;
}

/** Each part may be odd or even: "单1-7,9-16". */
const weeksIn = (list: string): Time | undefined => {
  const parts = list.split(',');
  const typeOf = (part: string) => (/单|odd/i.test(part) ? { type: 1 as const } : /双|even/i.test(part) ? { type: 2 as const } : {});
  const weeks = rangesIn(list)?.map(([startWeek, endWeek], at) => ({ startWeek, endWeek, ...typeOf(parts[at]) }));
  return weeks && { weeks };
};

/** Periods that follow each other are one class: "1,2,5-6" are two. */
function periodsIn(list: string, length = 1): Time | undefined {
  const periods: Periods[] = [];
  for (const [first, last] of rangesIn(list) ?? []) {
    const startNode = (first - 1) * length + 1;
    const step = (last - first + 1) * length;
    const before = periods.at(-1);
    if (before && before.startNode + before.step === startNode) before.step += step;
    else periods.push({ startNode, step });
  }
  return periods.length ? { periods } : undefined;
}

/** "1-2", "1,2,5-6", "01-02-03" */
const list = (between = '节? ?[-,] ?第?') => `\\d{1,2}(?:${between}\\d{1,2})*`;
/** Also in brackets. No number may go on before it: "A1", "2.1", "共16周", "每2周". */
const numbers = (one: string) => `(?:第 ?|(?<![A-Za-z\\d.-]|[共每隔后近] ?))(${one}|\\((?:${one})\\))`;
/** In "机房3,1-8周" the 3 belongs to the room. */
const ANEW = '(?<!(?![第周单双前次一二三四五六日天])[\\u4e00-\\u9fff](?=\\d{1,2},))';
/** Weeks without a word to them. */
const RANGE = '[单双]?\\d{1,2}(?: ?- ?\\d{1,2})*';
/** What a sign that stands alone has neither before nor behind it. */
const LETTER = '[\\u4e00-\\u9fff\\w]';
/** "单周", "奇数周", "odd weeks", or "单" alone; of "单周一" only the first sign. */
const turns = (signs: string, word: string) =>
  new RegExp(`[${signs}]数?(?:周(?![一二三四五六日天])|(?=周|星期))|(?<!${LETTER})${signs[0]}(?!${LETTER})|\\b${word}\\b(?: weeks?)?`, 'gi');
/** After "机房2 " 周杰 is a teacher. */
const WEEK = '(?:(?<! )周(?![起后])| 周(?=$|[^\\u4e00-\\u9fff]|[单双第星周]))';
/** The first of several names the week: "周一、三". */
const DAY = '(?:星期|周|礼拜)?([一二三四五六日天])';

/** How times are written, and what each says. What one has understood isn't read by the next. */
const GRAMMAR: [RegExp, (...found: string[]) => Time | undefined][] = [
  // Clock times belong to the periods, and "第二大节" says less than the "(03,04小节)" after it.
  [/\d{1,2}:\d{2}(?: ?[ap]\.? ?m\b\.?)?(?: ?- ?\d{1,2}:\d{2}(?: ?[ap]\.? ?m\b\.?)?)?|第?\d大节(?= ?\(?第?\d)/gi, () => ({})],
  [/;/g, () => ({ ends: true })],
  [/每周 ?\d{1,2} ?[节次]|\d{1,2} ?[节次] ?\/ ?周(?![一二三四五六日天])/g, () => ({})],
  // "第1-2节", "[0102]节", "第二大节", which is two periods long; but "2节" may count lessons, unless a day stands before it.
  [
    new RegExp(`(?<=([周期拜][一二三四五六日天] ?)?)${numbers(`${list()}|(?:\\d\\d){2,6}`)} ?(大?)小?节(?!次)课?`, 'g'),
    (told, day, nodes, big) => (!day && /^\d{1,2} ?节/.test(told) ? undefined : periodsIn(nodes, big ? 2 : 1)),
  ],
  [new RegExp(`\\b(?:periods?|lessons?) ?(${list()})`, 'gi'), (_, nodes) => periodsIn(nodes)],
  // "周一1-2节,单周周三3-4节"
  [/,(?= ?[单双]周? ?(?:\(|(?:周|星期|礼拜)[一二三四五六日天]))(?<=[\ue000-\uf8ff].*)/g, () => ({ ends: true })],
  // "1-8,10周", "第1周-第9周", "1-16([周])", "1-15(单)", "前8周"; but in "英语2(单周)" the 2 belongs to the name.
  [
    new RegExp(
      `${ANEW}(前?)${numbers(list('(?:周? ?- ?| ?, ?)第?'))}(?:${WEEK}|\\(+周\\)+|(?<=[-,]\\D{0,2}\\d{1,2}\\)?)(?= ?\\(?[单双全](?:周|(?!${LETTER}))))`,
      'g',
    ),
    (_, first, weeks) => weeksIn(first ? `1-${weeks}` : weeks),
  ],
  // "Weeks 1-7 (odd), 9-16"
  [
    new RegExp(`\\b(?:teaching )?(?:weeks?|wks?|semaines?|semanas?)[.:]? ?(${list()}(?: ?\\((?:odd|even)\\) ?, ?${list()})*)`, 'gi'),
    (_, weeks) => weeksIn(weeks),
  ],
  [new RegExp(`周[次数]?: ?(${list()})(?! ?[周\\d])`, 'g'), (_, weeks) => weeksIn(weeks)],
  // "1-8w", "1-8주"; "8 weeks" tells how many.
  [/(?<![\w.-])(\d{1,2}(?: ?[-,] ?\d{1,2})+) ?(?:w(?:(?:ee)?ks?)?\b|주)/gi, (_, weeks) => weeksIn(weeks)],
  [/单双周|[每全]周(?! ?\d|[一二三四五六日天](?![节次]))/g, () => ({ type: 0 })],
  [turns('单奇', 'odd'), () => ({ type: 1 })],
  [turns('双偶', 'even'), () => ({ type: 2 })],
  // "周一至五", "周六、日", "周一周三"; but 周一鸣 is a teacher.
  [
    new RegExp(`每?(?=[星周礼])${DAY}(?:(?: ?[-,] ?)?${DAY})*(?=$|[^\\u4e00-\\u9fff]|[第上下早晚中单双])`, 'g'),
    (told) => {
      const days: number[] = [];
      // "周一-周三-周五" are three.
      const isList = told.split('-').length > 2;
      for (const [, to, sign] of told.matchAll(new RegExp(`( ?- ?)?${DAY}`, 'g'))) {
        const [last, day] = [days.at(-1) ?? 0, numberOfDay(sign)];
        if (to && day < last) return undefined;
        for (let next = to && !isList ? last + 1 : day; next <= day; next++) days.push(next);
      }
      return { days };
    },
  ],
  // "一[1-2节]"
  [/(?<=^|[ /|,(\ue000-\uf8ff])[一二三四五六日](?=\([\ue000-\uf8ff])/g, (day) => ({ days: [numberOfDay(day)] })],
  // "1-8,10", and before a room "(4 单7-11,教二101)"
  [
    new RegExp(
      `(?<=\\()${RANGE}(?: ${RANGE})*(?=,(?!\\d+[班人,)]))|(?<=^|[ /|,(\ue000-\uf8ff])(?=[\\d,单双]*\\d ?- ?\\d)${RANGE}(?: ?, ?${RANGE})*(?=$|[ /|,()])`,
      'g',
    ),
    (range) => {
      const time = weeksIn(range.replace(/ ?- ?/g, '-').replace(/[ ,]+/g, ','));
      return time && { ...time, range };
    },
  ],
];

/** Signs that no text has: the n-th stands for the n-th time, and the last one for the rest of its letters. */
const FIRST_MARK = 0xe000;
const REST = '\uf8ff';

/** They stand between the details, or refer to a legend. */
const SIGNS = '|｜@＠★☆●○◆◇■□▲△※';
const SEPARATOR = new RegExp(
  [
    `\\s*[${SIGNS}]\\s*|\\s+[/／]\\s+`,
    // "有机化学B A101"
    '(?<=[\\u4e00-\\u9fff][A-Z])\\s+(?=\\S*\\d{3})',
    // "C/C++" and "Linear Algebra" belong together.
    '(?<![\\w+#.])[/／]|[/／](?![\\w+#.])',
    `(?<=[\\u4e00-\\u9fff）)])\\s+(?!(?:[A-Z]\\d?|[IVX]+|\\d)(?:[\\s/／,，${SIGNS}]|$))|(?<!^)\\s+(?=[\\u4e00-\\u9fff])`,
  ].join('|'),
);

/** No line of a timetable is longer. */
export const shortened = (line: string) => line.slice(0, 3000);

/** Without the brackets in which a time stands. */
const open = (text: string) =>
  text.replace(/[([{（【〔]([^()[\]{}（）【】〔〕]*[\ue000-\uf8fe][^()[\]{}（）【】〔〕]*)[)\]}）】〕]/g, '|$1|');

/** The times in a line, and the texts between them. */
function piecesOf(whole: string): Piece[] {
  const line = inFigures(shortened(whole).replace(/[\ue000-\uf8ff]/g, ' '));
  const times: Piece[] = [];
  let marked = plain(line);
  for (const [spelling, read] of GRAMMAR) {
    marked = marked.replace(spelling, (...found: string[]) => {
      const time = read(...found);
      if (!time) return found[0];
      return String.fromCharCode(FIRST_MARK + times.push(time) - 1) + REST.repeat(found[0].length - 1);
    });
  }
  const text = marked.replace(/[^\ue000-\uf8ff]/g, (_, at: number) => line[at]).replaceAll(REST, '');
  // Also a bracket around another one: "(1-15(单),教二101)".
  return open(open(text))
    .split(/([\ue000-\uf8fe])/)
    .flatMap((part, at) => (at % 2 ? times[part.charCodeAt(0) - FIRST_MARK] : textsIn(part)));
}

/** Without the signs around it, which part texts or refer to a legend. */
const bare = (text: string) =>
  text
    .replace(/^[\s,，、:：|/)）\]】}-]+|[\s,，、:：|/(（[【{★☆●○〇◆◇■□▲△※-]+$/g, '')
    .replace(/^[([{（【]?([^([{（【]*)[)\]}）】]$/, '$1');

/** "[王蕾][教二101]" are two, and so are "王蕾,教二101"; but not two teachers. */
const textsIn = (part: string) =>
  part
    .replace(/^[\s|]+|[\s|]+$/g, '')
    .replace(/\s*([:：])\s*/g, '$1')
    .split(/(?<=^[([{（【].*[)\]}）】])\s*(?=[([{（【])/)
    .flatMap((text) => bare(text).split(SEPARATOR))
    .flatMap((text) => {
      // "21,22班" belong together.
      const parts = text.split(/[,，](?!\d+班)/);
      return new Set(parts.map((one) => (isAside(one) ? 'aside' : isRoom(one)))).size > 1 ? parts : [text];
    })
    .map(bare)
    .filter(Boolean);

/** What the columns of a list, and words like "教师：" in a cell, speak of. */
export const HEADS = {
  courseName: /^(?!.*(?:[号码表]|性质|类|属性|code|type|no\b)).*(?:课程|科目|课名|course|subject|module|materia|asignatura|matière)/i,
  teacher: /教师|老师|讲师|教员|teacher|staff|lecturer|instructor|profess?or|docente|enseignant/i,
  room: /校区|教学楼|地点|教室|场地|room|place|location|venue|aula|salón|salle/i,
};

/** 房志远, 李院生, Paula and Marshall are teachers, 主楼A and 操场边 aren't. */
const ROOM = /\d|[室馆场厅]|[楼院房区座][a-z东西南北内外上下顶]?$|^(?=.{4}).*[楼院房区]|本部$|礼堂|基地|车间|工厂|(?<![外助])教(?:[一二三四五六七八九十]|$)|中心$|线上|网络|\b(?:aula|salón|salle|hall|gym)\b|labs?\b|laborat|gymnas|auditori|amphi|theatre|theater|building|library|room|campus|online|\bLT[A-Z]?\b/i;
/** Words of the school's own that stand where teacher and room do, and labels of which the rest is understood. */
const ASIDE =
  /^(?:上课)?(?:周次?|周数|起止|节次?|时间|星期|教师|助教|地点|教室)$|\d ?[节次人]|\d[班级]|学[时分]|^(?:考[试查]|[必选限任重]修|限选|任选|理论|实验|实践|讲授|双语|全英文?|全)课?$|^(?:lec(?:ture)?|tut(?:orial)?|seminar|practical)s?(?: [A-Z]?\d{1,2})?$|^lab(?:oratory)?s?$/i;
const VAGUE = /^除外?$|停课|[前后上下]半|\d ?[周单双]|[单双每隔前后第]\S{0,3}周|\b(?:weeks?|semaines?|semanas?)\b/i;

const isText = (piece: Piece): piece is string => typeof piece === 'string';
const isRoom = (text: string) => ROOM.test(plain(text));
/** What can't be a course, unless it stands first. */
const isPlace = (text: string) => /\d{3}[A-Z]?$|[楼室馆场厅房]\d?$/i.test(plain(text));
const isAside = (text: string) => ASIDE.test(plain(text));
const isVague = (text: string) => VAGUE.test(plain(text));

const teacherIn = (texts: string[]) => texts.find((text) => !isRoom(text)) ?? '';

/** "主校区", "教一204" are one room; after a number, but for that of a building, nothing belongs to it. */
function roomIn(texts: string[]): string {
  const first = texts.findIndex(isRoom);
  if (first < 0) return '';
  const rest = texts.slice(first);
  const end = rest.findIndex((text, at) => /\d(?!.*[楼樓教座区區院]$)/.test(text) || !isRoom(rest[at + 1] ?? ''));
  return rest.slice(0, end + 1).join(' ');
}

/** "教师：王蕾" without its label; nothing of what no student needs in a timetable. */
function unlabelled(text: string): string[] {
  const [, label, value] = /^([^:：]{1,8})[:：]\s*(.+)$/.exec(text) ?? [];
  if (!label) return isAside(text) ? [] : [text];
  return HEADS.teacher.test(plain(label)) || HEADS.room.test(plain(label)) ? [value] : [];
}

/**
 * "1-2" in the row of the periods 1 and 2 says nothing new. Where no periods are told, these stand behind the day. Else it
 * must be the weeks, unless these are told elsewhere.
 */
function settleRanges(pieces: Piece[], row?: Periods): Piece[] {
  const areWeeksTold = pieces.some((piece) => !isText(piece) && !piece.range && piece.weeks);
  const isRow = ({ weeks: [{ startWeek, endWeek }] = [] }: Time) =>
    startWeek === row?.startNode && endWeek - startWeek + 1 === row?.step;
  const has = (part: (typeof PARTS)[number], piece?: Piece) => piece !== undefined && !isText(piece) && piece[part] !== undefined;
  const arePeriodsTold = row !== undefined || pieces.some((piece) => has('periods', piece));
  return pieces.map((piece, at) => {
    if (isText(piece) || !piece.range) return piece;
    if (isRow(piece)) return {};
    if (!arePeriodsTold && has('days', pieces[at - 1])) return periodsIn(piece.range) ?? piece.range;
    // "单周(1-15)"
    const isOfType = has('type', pieces[at - 1]) && !has('weeks', pieces[at - 2]);
    return areWeeksTold && !isOfType ? piece.range : { weeks: piece.weeks };
  });
}

const PARTS = ['weeks', 'type', 'days', 'periods'] as const;

/** Times, teacher and room, in any order. `row` are the periods that the text stands beside. */
function readDetails(pieces: Piece[], row?: Periods): Omit<ClassText, 'courseName'> {
  const texts: string[] = [];
  const times: (Time & { texts: string[] })[] = [];
  /** The weeks just told, which the next word may go on with. */
  let weeks: Time['weeks'];
  let hasEnded = false;
  for (const piece of settleRanges(pieces, row)) {
    let time = times.at(-1);
    if (isText(piece)) {
      const told = unlabelled(piece);
      texts.push(...told);
      time?.texts.push(...told);
      weeks = undefined;
    } else if (weeks && piece.weeks) {
      weeks = piece.weeks;
      time?.weeks?.push(...weeks);
    } else if (weeks && piece.type !== undefined) {
      for (const one of weeks) one.type ??= piece.type;
    } else if (piece.ends) {
      hasEnded = true;
      weeks = undefined;
    } else if (PARTS.some((part) => part in piece)) {
      const isOther = hasEnded || PARTS.some((part) => part in piece && part in (time ?? {}));
      if (!time || isOther) times.push((time = { texts: [] }));
      hasEnded = false;
      Object.assign(time, piece, piece.weeks && { weeks: [...piece.weeks] });
      weeks = piece.weeks;
    }
  }

  /** "1-16周 周一1-2节,周三3-4节" tells the weeks once, before or after the days. */
  const toldOnce = <Part extends 'weeks' | 'days' | 'periods'>(part: Part, at: number): Time[Part] =>
    (times[0]?.[part] ? times.slice(0, at + 1).reverse() : times.slice(at)).find((time) => time[part])?.[part];
  /** What stands before each time. Where that is a teacher, so it is later on: "王蕾(1-8周) 沈红(9-16周)". */
  const before = [texts.slice(0, texts.length - times.flatMap((time) => time.texts).length), ...times.map((time) => time.texts)];
  const isAhead = teacherIn(before[0]) !== '';
  return {
    times: (times.length ? times : [{ texts }]).map((time: Time & { texts: string[] }, at) => ({
      type: time.type,
      weeks: toldOnce('weeks', at),
      days: toldOnce('days', at),
      periods: toldOnce('periods', at),
      teacher: (times.length > 1 && teacherIn([...(isAhead ? before[at] : []), ...time.texts])) || teacherIn(texts),
      room: roomIn(time.texts) || roomIn(texts),
    })),
    isVague: texts.some(isVague),
  };
}

const tellsDay = (pieces: Piece[]) => pieces.some((piece) => !isText(piece) && piece.days);

/** Lines that each name a day are times of their own. */
export function readTimes(lines: string[]) {
  const parts = lines.map(piecesOf);
  return readDetails(parts.flatMap((pieces, at) => (at && tellsDay(parts[at - 1]) && tellsDay(pieces) ? [{ ends: true }, ...pieces] : pieces)));
}

/** The name stands before teacher and room. */
function readClass(lines: string[], row?: Periods): ClassText {
  // "王蕾 沈红" and "山田 太郎" have a line to themselves.
  const isPerson = (piece: Piece) => isText(piece) && !isRoom(piece) && !isAside(piece);
  const parts = lines.map((line) => {
    const pieces = piecesOf(line);
    return pieces.length > 1 && pieces.every(isPerson) ? [bare(line)] : pieces;
  });
  const named = parts.findIndex((part) => part.some(isText));
  // A name may have spaces, as long as its line tells neither time nor room.
  const isName = (piece: Piece, at: number) =>
    isText(piece) && (lines.length > 1 || !/\d{2}/.test(piece)) && !isVague(piece) && !(at && isPlace(piece));
  if (parts[named]?.every(isName)) parts[named] = [lines[named]];
  const pieces = parts.flat();
  const [text = ''] = pieces.splice(pieces.findIndex(isText), named < 0 ? 0 : 1) as string[];
  // "线性代数,王蕾,1-8周", "线性代数(王蕾,教二101)"
  const [name, ...more] = text.split(/[,，](?! |\d+班|[^([（【]*[)\]）】])|[([（【](?=[^)\]）】]*$)/);
  const details = readDetails([...more, ...pieces], row);
  return {
    courseName: bare(name.replace(/^课程(?:名称?)?[:：]/, '')),
    ...details,
    isVague: details.isVague || isVague(name),
  };
}

/**
 * The classes in a cell. An empty line or a stroke parts them, or they follow each other in the same order of lines, in
 * which the weeks tell where the next one begins.
 */
export function classesIn(cell: string[][], row?: Periods): ClassText[] {
  const blocks = cell.map((lines) => lines.map(shortened));
  const like = blocks[0][0];
  const areClasses =
    blocks.every((lines) => lines.length > 2 && lines.some(tellsWeeks)) ||
    blocks.every(([first, ...rest]) => beginsClass(first, like) && (rest.length > 0 || tellsWeeks(first)));
  const parts = areClasses ? blocks : [blocks.flat()];
  return parts
    .flatMap((lines) => partRepeated(withoutLength(lines.flatMap(withoutNumber))))
    .flatMap(partTurns)
    .map((lines) => readClass(lines, row));
}

const tellsWeeks = (line: string) =>
  piecesOf(line).some((piece) => (isText(piece) ? isVague(piece) : (piece.weeks ?? piece.type) !== undefined));

/** Whether a line has a course's name at the same place as another one: before its time or after it. */
function beginsClass(line: string, like: string): boolean {
  const pieces = piecesOf(line);
  const name = pieces.find(isText);
  return name !== undefined && (line === like || !isPlace(name.split(/[（(,，]/)[0])) && isText(pieces[0]) === isText(piecesOf(like)[0]);
}

/** "线性代数(MATH1002.05) (沈红)": a course with its number, and then its teachers. */
const NUMBERED = /^(.+?) ?[(（](?=[\w.-]*\d)[\w.-]{4,}[)）] ?[(（]([^()（）\d]*)[)）]/;

function withoutNumber(line: string): string[] {
  const parts = line.split(/[;；]+/);
  if (!parts.some((part) => NUMBERED.test(part))) return [line];
  return parts.flatMap((part) => part.replace(NUMBERED, '$1\n$2\n').split('\n')).filter((part) => part.trim());
}

/** "金工实习(2周)" takes two weeks, where others beside it tell when. */
function withoutLength(lines: string[]): string[] {
  const rest = lines.map((line) => line.replace(/(?<=实[习训践]|设计|训练)[(（][1-4]周[)）]/, ''));
  return rest.some(tellsWeeks) ? rest : lines;
}

/** "数学(单)/音乐(双)", "(单)数学 (双)音乐", "数学,1-8周,教一101;音乐,9-16周,A3". What stands below belongs to all. */
function partTurns([line, ...below]: string[]): string[][] {
  const ways = [/[;；]/, /[/／;；、，,](?![^([（【]*[)\]）】])|\s+(?=[(（]?[单双單雙])/].map((way) => line.split(way).filter((part) => part.trim()));
  const parts = ways.find((way) => way.length > 1 && way.every((part) => tellsWeeks(part) && beginsClass(part, line)));
  return parts ? parts.map((part) => [part, ...below]) : [[line, ...below]];
}

function partRepeated(lines: string[]): string[][] {
  const weeks = lines.flatMap((line, at) => (tellsWeeks(line) ? [at] : []));
  const starts = weeks.map((at) => at - weeks[0]);
  const afterFirst = starts[1] - weeks[0] - 1;
  const afterLast = lines.length - 1 - weeks[weeks.length - 1];
  // Else the same class only goes on in other weeks.
  const areSeveral = weeks.length > 1 && afterFirst >= afterLast && starts.every((start) => beginsClass(lines[start], lines[0]));
  return areSeveral ? starts.map((start, place) => lines.slice(start, starts[place + 1])) : [lines];
}
