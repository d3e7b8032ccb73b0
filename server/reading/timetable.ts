import { load, type CheerioAPI } from 'cheerio';
import type { TimeNode } from '@/api/schedule';
import type { WeekRule } from '@/utils/timetable/visibility';

/** A weekly meeting as a page tells it. */
export interface Meeting extends WeekRule {
  courseName: string;
  teacher: string;
  room: string;
  day: number;
  startNode: number;
  step: number;
}

export interface PageReading {
  meetings: Meeting[];
  /** Courses whose time isn't told, or isn't understood. */
  unread: string[];
  semester: string;
  startDate: string;
  /** Missing where the page doesn't tell it. */
  maxWeek?: number;
  timeNodes: TimeNode[];
}

type Cell = ReturnType<CheerioAPI>;

/** Reads the class grid of the practice school, for which the server has a rule. */
export function readByRule(page: string): PageReading {
  return readDocuments(page, ($, reading) => {
    const table = $('table.lesson-grid').first();
    for (const { cell, day, startNode, step } of weekCells($, table)) {
      cell.find('.grid-lesson').each((_, lesson) => {
        const [courseName, teacher = '', weeks = '', room = ''] = linesOf($(lesson));
        for (const one of readWeeks(weeks)) {
          reading.meetings.push({ courseName, teacher, room, day, startNode, step, ...one });
        }
      });
    }
    reading.timeNodes.push(...readTimes($, table));
    reading.unread.push(
      ...$('.without-time')
        .toArray()
        .map((line) => $(line).text().replace(/^.*：/, '').trim()),
    );
  });
}

/**
 * The second, more lenient reader, in the place of the production server's language model. It takes any table for a
 * timetable that has weekdays as its columns, or a column of course names and one of times.
 */
export function readAnyTable(page: string): PageReading {
  return readDocuments(page, ($, reading) => {
    $('table').each((_, element) => {
      const table = $(element);
      const cells = weekCells($, table);
      if (cells.length) {
        readLooseGrid(cells, reading);
        if (!reading.timeNodes.length) reading.timeNodes = readTimes($, table);
      } else {
        readList($, table, reading);
      }
    });
  });
}

/** The app sends a page and its frames as one text. Each is a document of its own: a frameset has no place for a table. */
function readDocuments(page: string, read: ($: CheerioAPI, reading: PageReading) => void): PageReading {
  const documents = page.split(/<!-- ?IFRAME [^]*?-->/).map((text) => load(text.replace(/\s+/g, ' ')));
  const text = documents.map(($) => $.root().text()).join('\n');
  const maxWeek = Number(/共\s*(\d{1,2})\s*周/.exec(text)?.[1] ?? 0);
  const reading: PageReading = {
    meetings: [],
    unread: [],
    semester: /\d{4}-\d{4}学年第[一二三]学期/.exec(text)?.[0] ?? '',
    startDate: /开学\D{0,6}(\d{4}-\d{2}-\d{2})/.exec(text)?.[1] ?? '',
    ...(maxWeek && { maxWeek }),
    timeNodes: [],
  };
  for (const $ of documents) read($, reading);
  // Many systems tell a class once in each of its periods, or in two frames.
  const meetings = new Map(reading.meetings.map((one) => [JSON.stringify(Object.entries(one).sort()), one]));
  return { ...reading, meetings: [...meetings.values()], unread: [...new Set(reading.unread)] };
}

/** The table's own rows as a square grid: a cell that spans rows or columns stands in all of them. */
function gridOf($: CheerioAPI, table: Cell): Cell[][] {
  const grid: Cell[][] = [];
  const rows = table.find('tr').filter((_, line) => isSame($(line).closest('table'), table));
  rows.each((row, line) => {
    let column = 0;
    $(line)
      .children('td, th')
      .each((_, element) => {
        while (grid[row]?.[column]) column++;
        const cell = $(element);
        for (let down = 0; down < spanOf(cell, 'rowspan'); down++) {
          for (let right = 0; right < spanOf(cell, 'colspan'); right++) {
            (grid[row + down] ??= [])[column + right] = cell;
          }
        }
      });
  });
  return grid;
}

const spanOf = (cell: Cell, name: string) => Math.min(50, Math.max(1, Number(cell.attr(name)) || 1));

const isSame = (a: Cell | undefined, b: Cell) => a?.[0] === b[0];

/** What a cell is headed with. One that holds a table only lays out the page. */
const labelOf = (cell: Cell | undefined) => (cell && !cell.find('table').length ? cell.text() : '');

/** The cells under weekdays, with the day and the periods that they cover, 0 where the row tells none. Empty for any other table. */
function weekCells($: CheerioAPI, table: Cell) {
  const grid = gridOf($, table);
  const head = grid.findIndex((row) => row.filter((cell) => readDay(labelOf(cell))).length >= 5);
  if (head < 0) return [];

  const firstDay = grid[head].findIndex((cell) => readDay(labelOf(cell)));
  const nodes = grid.map((row) => readRowPeriods(row.slice(0, firstDay).map(labelOf).join(' ')));
  const found: { cell: Cell; day: number; startNode: number; step: number }[] = [];
  grid.forEach((row, at) => {
    if (at <= head) return;
    const first = nodes[at] ?? { startNode: 0, step: 1 };
    row.forEach((cell, column) => {
      const day = readDay(labelOf(grid[head][column]));
      if (!day || !cell.text().trim() || isSame(grid[at - 1]?.[column], cell)) return;
      let end = at;
      while (isSame(grid[end + 1]?.[column], cell)) end++;
      const last = nodes[end] ?? first;
      found.push({ cell, day, startNode: first.startNode, step: last.startNode + last.step - first.startNode });
    });
  });
  return found;
}

function readTimes($: CheerioAPI, table: Cell): TimeNode[] {
  return gridOf($, table).flatMap(([head]) => {
    const text = labelOf(head);
    const { startNode: node, step } = readRowPeriods(text) ?? {};
    const times = /(\d{2}:\d{2})\s*[-–~]\s*(\d{2}:\d{2})/.exec(text);
    return node && step === 1 && times ? [{ node, startTime: times[1], endTime: times[2] }] : [];
  });
}

/** A class in a cell: its name first, then teacher, weeks and room in any order. */
function readLooseGrid(cells: ReturnType<typeof weekCells>, reading: PageReading) {
  for (const { cell, ...place } of cells) {
    for (const [courseName, ...rest] of coursesIn(cell)) {
      // What the class itself says of its periods is more exact than the row that it stands in.
      const when = { ...place, ...rest.map(readPeriods).find(Boolean) };
      const others = rest.filter((line) => !readWeeks(line).length && !readPeriods(line));
      const teacher = others.find((line) => !isRoom(line)) ?? '';
      const roomAfter = (at: number) => rest.slice(at).find((line) => others.includes(line) && isRoom(line));
      const room = roomAfter(0) ?? '';
      const meetings = rest.flatMap((line, at) =>
        readWeeks(line).map((weeks) => ({ courseName, teacher, room: roomAfter(at) ?? room, ...when, ...weeks })),
      );

      if (meetings.length && when.startNode) reading.meetings.push(...meetings);
      else if (meetings.length || others.some((line) => /[单双第每]\S{0,3}周|\bweeks?\b/i.test(line))) {
        reading.unread.push(courseName);
      } else if (when.startNode) {
        const endWeek = reading.maxWeek ?? 20;
        reading.meetings.push({ courseName, teacher, room, ...when, startWeek: 1, endWeek, type: 0 });
      }
    }
  }
}

const isRoom = (line: string) => /\d|[楼室馆场厅院]|room|hall|lab|gym/i.test(line);

/**
 * The lines of each course in a cell. Courses are parted by an empty line or a stroke, or follow each other in the same
 * order of lines, in which the weeks tell where the next one begins.
 */
function coursesIn(cell: Cell): string[][] {
  const blocks = blocksOf(cell);
  const tellsWeeks = (line: string) => readWeeks(line).length > 0;
  const isName = (line: string) => !/^[第([{（【\s]*\d/.test(line);
  if (blocks.every((lines) => isName(lines[0]) && lines.filter(tellsWeeks).length === 1)) return blocks.map(nameApart);

  const lines = blocks.flat();
  const weeks = lines.flatMap((line, at) => (tellsWeeks(line) ? [at] : []));
  const starts = weeks.map((at) => at - weeks[0]);
  const afterFirst = starts[1] - weeks[0] - 1;
  const afterLast = lines.length - 1 - weeks[weeks.length - 1];
  // Else the same course only goes on in other weeks.
  const areSeveral = weeks.length > 1 && afterFirst >= afterLast && starts.every((start) => isName(lines[start]));
  return (areSeveral ? starts.map((start, place) => lines.slice(start, starts[place + 1])) : [lines]).map(nameApart);
}

/** "高等数学 1-16周 教一204" tells all in its first line. */
const nameApart = ([first, ...rest]: string[]) =>
  readWeeks(first).length ? [...first.replace(/[([{（【]/, ' $&').split(/ +/), ...rest] : [first, ...rest];

const HEADS = {
  courseName: /课程|科目|course|subject/i,
  teacher: /教师|老师|teacher|lecturer|instructor/i,
  time: /时间|time|when/i,
  room: /地点|教室|room|place|location/i,
};

/** A line a course, with its times written out. */
function readList($: CheerioAPI, table: Cell, reading: PageReading) {
  const [head = [], ...rows] = gridOf($, table);
  const columnOf = (pattern: RegExp) => head.findIndex((cell) => pattern.test(labelOf(cell)));
  const columns = {
    courseName: columnOf(HEADS.courseName),
    teacher: columnOf(HEADS.teacher),
    time: columnOf(HEADS.time),
    room: columnOf(HEADS.room),
  };
  if (columns.courseName < 0 || columns.time < 0) return;

  for (const row of rows) {
    const textOf = (column: number) => row[column]?.text().trim() ?? '';
    const courseName = textOf(columns.courseName);
    if (!courseName) continue;
    const meetings = linesOf(row[columns.time]).flatMap((line) => {
      const day = readDay(line);
      const periods = readPeriods(line);
      if (!day || !periods) return [];
      const fields = { courseName, teacher: textOf(columns.teacher), room: textOf(columns.room), day, ...periods };
      return readWeeks(line).map((weeks) => ({ ...fields, ...weeks }));
    });
    if (meetings.length) reading.meetings.push(...meetings);
    else reading.unread.push(courseName);
  }
}

/** The lines that a reader sees in a cell, in blocks with an empty line or a stroke between them. */
function blocksOf(cell: Cell): string[][] {
  const copy = cell.clone();
  copy.find('br').replaceWith('\n');
  copy.find('div, p, li, tr, td').before('\n');
  copy.find('hr').replaceWith('\n\n');
  return copy
    .text()
    .replace(/[^\S\n]+/g, ' ')
    .split(/\n ?(?:[-—=_*]{3,} ?)?\n/)
    .map((block) => block.split('\n').map((line) => line.trim()))
    .map((lines) => lines.filter((line) => line && !/^[-—=_*]+$/.test(line)))
    .filter((lines) => lines.length);
}

const linesOf = (cell: Cell | undefined) => (cell ? blocksOf(cell).flat() : []);

const DAY_NAMES = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];

/** 1 Monday to 7 Sunday, 0 when the text names no day. */
export function readDay(text: string): number {
  const chinese = /(?:星期|周|礼拜)([一二三四五六日天])/.exec(text)?.[1];
  if (chinese) return chinese === '天' ? 7 : '一二三四五六日'.indexOf(chinese) + 1;
  const english = /\b(mon|tue|wed|thu|fri|sat|sun)[a-z]*\b/i.exec(text)?.[1];
  return english ? DAY_NAMES.indexOf(english.toLowerCase()) + 1 : 0;
}

const NUMERALS = '零一二三四五六七八九十';

/** Chinese numerals up to nineteen as figures, and all sorts of brackets, commas and dashes as one. */
const plain = (text: string) =>
  text
    .replace(/(?:星期|周|礼拜)[一二三四五六日天]/g, ' ')
    .replace(/十([一二三四五六七八九])/g, (_, one) => String(10 + NUMERALS.indexOf(one)))
    .replace(/[一二三四五六七八九十](?=[、,，~–-]?[一二三四五六七八九十\d]*(?:大|小)?节)/g, (one) => String(NUMERALS.indexOf(one)))
    .replace(/[[{（【]/g, '(')
    .replace(/[\]}）】]/g, ')')
    .replace(/\s*[,，、]\s*/g, ',')
    .replace(/\s*[-–—~至]\s*/g, '-');

/** "第1-2节", "第1,2节", "Period 3", "第一大节", which is two periods long */
function readPeriods(text: string): { startNode: number; step: number } | undefined {
  const line = plain(text);
  const long = Number(/(\d)大节/.exec(line)?.[1] ?? 0);
  // "2节/周" counts lessons.
  const [, first, last = first] =
    /(\d{1,2})(?:[-,]\d{1,2})*?(?:[-,](\d{1,2}))?\)?\s*小?节(?!\s*\/)/.exec(line) ??
    /periods?\s*(\d{1,2})(?:-(\d{1,2}))?/i.exec(line) ??
    (long ? ['', long * 2 - 1, long * 2] : []);
  return first ? { startNode: Number(first), step: Math.max(1, Number(last) - Number(first) + 1) } : undefined;
}

/** The head of a row may be a bare number: "3", "3-4" */
export function readRowPeriods(text: string) {
  const [, first] = /^\s*(\d{1,2}(?:\s*[-–~]\s*\d{1,2})?)(?![\d:])/.exec(text) ?? [];
  return readPeriods(text) ?? (first ? readPeriods(`${first}节`) : undefined);
}

const CHINESE_WEEKS =
  /(?:([单双])周?\s*)?(\d{1,2}(?:[-,]\d{1,2})*)(?:(?:周| 周(?![\u4e00-\u9fff]))\s*(?:[|,(]?([单双])周?\)?(?!\s*\d))?|\((?:([单双])周?|周)\))/g;
const ENGLISH_WEEKS = /()weeks?\s*(\d{1,2}(?:[-,]\d{1,2})*)\s*\(?(odd|even)?/gi;

/** "1-16周", "2,4,7-9周", "1-15周(单)", "1-16周[单周]", "单周 1-15周", "1-16(单周)", "weeks 1-16 (odd)" */
function readWeeks(text: string): WeekRule[] {
  const line = plain(text).replace(/第/g, '').replace(/(\d)周-(?=\d+周)/g, '$1-');
  return [...line.matchAll(CHINESE_WEEKS), ...line.matchAll(ENGLISH_WEEKS)].flatMap(([, before, weeks, after, inside]) => {
    const word = before || after || inside || '';
    const type = /单|odd/i.test(word) ? 1 : /双|even/i.test(word) ? 2 : 0;
    return weeks
      .split(',')
      .map((part) => part.split('-').map(Number))
      .filter(([first, last = first]) => first > 0 && last >= first)
      .map(([first, last = first]) => ({ startWeek: first, endWeek: last, type }) as const);
  });
}
