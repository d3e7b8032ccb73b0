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
  maxWeek: number;
  timeNodes: TimeNode[];
}

type Cell = ReturnType<CheerioAPI>;

/** Reads the class grid of the practice school, for which the server has a rule. */
export function readByRule(page: string): PageReading {
  const $ = load(page);
  const reading = emptyReading($);
  const table = $('table.lesson-grid').first();
  for (const { cell, day, startNode, step } of weekCells($, table)) {
    cell.find('.grid-lesson').each((_, lesson) => {
      const [courseName, teacher = '', weeks = '', room = ''] = linesOf($(lesson));
      for (const one of readWeeks(weeks)) {
        reading.meetings.push({ courseName, teacher, room, day, startNode, step, ...one });
      }
    });
  }
  reading.timeNodes = readTimes($, table);
  reading.unread = $('.without-time')
    .toArray()
    .map((line) => $(line).text().replace(/^.*：/, '').trim());
  return reading;
}

/**
 * The second, more lenient reader, in the place of the production server's language model. It takes any table for a
 * timetable that has weekdays as its columns, or a column of course names and one of times.
 */
export function readAnyTable(page: string): PageReading {
  const $ = load(page);
  const reading = emptyReading($);
  $('table').each((_, element) => {
    const table = $(element);
    const cells = weekCells($, table);
    if (cells.length) {
      readLooseGrid($, cells, reading);
      reading.timeNodes = readTimes($, table);
    } else {
      readList($, table, reading);
    }
  });
  return reading;
}

const emptyReading = ($: CheerioAPI): PageReading => {
  const text = $.root().text();
  return {
    meetings: [],
    unread: [],
    semester: /\d{4}-\d{4}学年第[一二三]学期/.exec(text)?.[0] ?? '',
    startDate: /开学\D{0,6}(\d{4}-\d{2}-\d{2})/.exec(text)?.[1] ?? '',
    maxWeek: Number(/共\s*(\d{1,2})\s*周/.exec(text)?.[1] ?? 20),
    timeNodes: [],
  };
};

/** The table as a square grid: a cell that spans rows or columns stands in all of them. */
function gridOf($: CheerioAPI, table: Cell): Cell[][] {
  const grid: Cell[][] = [];
  table.find('tr').each((row, line) => {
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

/** The cells under weekdays, with the day and the periods that they cover. Empty for any other table. */
function weekCells($: CheerioAPI, table: Cell) {
  const grid = gridOf($, table);
  const head = grid.findIndex((row) => row.filter((cell) => readDay(cell.text())).length >= 5);
  if (head < 0) return [];

  const firstDay = grid[head].findIndex((cell) => readDay(cell.text()));
  const nodes = grid.map((row) => readPeriods(row.slice(0, firstDay).map((cell) => cell.text()).join(' ')));
  const found: { cell: Cell; day: number; startNode: number; step: number }[] = [];
  grid.forEach((row, at) => {
    const first = nodes[at];
    if (at <= head || !first) return;
    row.forEach((cell, column) => {
      const day = readDay(grid[head][column]?.text() ?? '');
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
    const text = head?.text() ?? '';
    const node = readPeriods(text)?.startNode;
    const times = /(\d{2}:\d{2})\s*[-–~]\s*(\d{2}:\d{2})/.exec(text);
    return node && times ? [{ node, startTime: times[1], endTime: times[2] }] : [];
  });
}

/** A class in a cell: its name first, then teacher, weeks and room in any order. */
function readLooseGrid($: CheerioAPI, cells: ReturnType<typeof weekCells>, reading: PageReading) {
  for (const { cell, ...when } of cells) {
    const [courseName, ...rest] = linesOf(cell);
    const weeks = rest.flatMap(readWeeks);
    const others = rest.filter((line) => !readWeeks(line).length);
    const room = others.find((line) => /\d|[楼室馆场厅院]|room|hall|lab|gym/i.test(line)) ?? '';
    const teacher = others.find((line) => line !== room) ?? '';
    for (const one of weeks.length ? weeks : [{ startWeek: 1, endWeek: reading.maxWeek, type: 0 as const }]) {
      reading.meetings.push({ courseName, teacher, room, ...when, ...one });
    }
  }
}

const HEADS = {
  courseName: /课程|科目|course|subject/i,
  teacher: /教师|老师|teacher|lecturer|instructor/i,
  time: /时间|time|when/i,
  room: /地点|教室|room|place|location/i,
};

/** A line a course, with its times written out. */
function readList($: CheerioAPI, table: Cell, reading: PageReading) {
  const [head = [], ...rows] = gridOf($, table);
  const columnOf = (pattern: RegExp) => head.findIndex((cell) => pattern.test(cell.text()));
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

/** The lines that a reader sees in a cell. */
function linesOf(cell: Cell | undefined): string[] {
  if (!cell) return [];
  const copy = cell.clone();
  copy.find('br, div, p, li').before('\n');
  return copy
    .text()
    .split('\n')
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean);
}

const DAY_NAMES = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];

/** 1 Monday to 7 Sunday, 0 when the text names no day. */
function readDay(text: string): number {
  const chinese = /(?:星期|周|礼拜)([一二三四五六日天])/.exec(text)?.[1];
  if (chinese) return chinese === '天' ? 7 : '一二三四五六日'.indexOf(chinese) + 1;
  const english = /\b(mon|tue|wed|thu|fri|sat|sun)[a-z]*\b/i.exec(text)?.[1];
  return english ? DAY_NAMES.indexOf(english.toLowerCase()) + 1 : 0;
}

/** "第1-2节", "Period 3", "3" */
function readPeriods(text: string): { startNode: number; step: number } | undefined {
  const found =
    /(\d{1,2})(?:\s*[-–~]\s*(\d{1,2}))?\s*节/.exec(text) ??
    /(?:periods?|^)\s*(\d{1,2})(?:\s*[-–~]\s*(\d{1,2}))?(?![\d:])/i.exec(text);
  if (!found) return undefined;
  const startNode = Number(found[1]);
  return { startNode, step: Math.max(1, Number(found[2] ?? startNode) - startNode + 1) };
}

/** "1-16周", "2,4,7-9周", "1-15周(单)", "weeks 1-16 (odd)" */
function readWeeks(text: string): WeekRule[] {
  const found = /([\d\s,，、~–-]*\d)\s*周\s*([(（]?[单双])?/.exec(text) ?? /weeks?\s*([\d\s,~–-]*\d)\s*(\(?(?:odd|even))?/i.exec(text);
  if (!found) return [];
  const type = /单|odd/i.test(found[2] ?? '') ? 1 : /双|even/i.test(found[2] ?? '') ? 2 : 0;
  return found[1]
    .split(/[,，、]/)
    .map((part) => part.split(/[~–-]/).map(Number))
    .filter(([first]) => first > 0)
    .map(([first, last = first]) => ({ startWeek: first, endWeek: last, type }));
}
