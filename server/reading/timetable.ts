import { isDeepStrictEqual } from 'node:util';
import { load, type CheerioAPI } from 'cheerio';
import type { TimeNode } from '@/api/schedule';
import { clockMinutes } from '@/utils/timetable/breaks';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import type { WeekRule } from '@/utils/timetable/visibility';
import { classesIn, HEADS, plain, readTimes, shortened, type ClassText, type Periods } from './class-text';

/** A weekly meeting as a page tells it. */
export interface Meeting extends WeekRule, Periods {
  courseName: string;
  teacher: string;
  room: string;
  day: number;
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

type Untold = Pick<PageReading, 'meetings' | 'unread'>;

interface Cell {
  element: ReturnType<CheerioAPI>;
  /** The lines that a reader sees, in blocks with an empty line or a stroke between them. */
  blocks: string[][];
  /** What it may be the head of. One that holds a table only lays out the page. */
  label: string;
}

/** A cell that spans rows or columns stands in all of them. */
export type Grid = (Cell | undefined)[][];

/** Reads the class grid of the practice school, for which the server has a rule. */
export function readByRule(page: string): PageReading {
  return readDocuments(page, ($, reading) => {
    const week = readWeek(gridOf($, $('table.lesson-grid').first()));
    for (const { cells, day, periods } of week?.places ?? []) {
      for (const lesson of cells.flatMap(({ element }) => element.find('.grid-lesson').toArray())) {
        const [courseName, teacher = '', weeks = '', room = ''] = blocksOf($(lesson)).flat();
        const [time] = readTimes([weeks]).times;
        addCourse(reading, courseName, [{ ...time, teacher, room, days: [day], periods: periods && [periods] }]);
      }
    }
    reading.timeNodes = week?.timeNodes ?? [];
  });
}

/**
 * The second, more lenient reader, in the place of the production server's language model. It takes any table for a
 * timetable that has weekdays along one side, or a column of course names and one of times.
 */
export function readAnyTable(page: string): PageReading {
  /** Courses of a list that tells no time of them, or clock times alone. The week beside it may tell more. */
  const untold: Untold = { meetings: [], unread: [] };
  const { unread, ...reading } = readDocuments(page, ($, reading) => {
    $('table').each((_, element) => {
      const grid = gridOf($, $(element));
      const upright = readWeek(grid);
      // A list may have a column for each day.
      if (!upright?.places.some(({ periods }) => periods) && readList(grid, reading, untold)) return;
      const week = upright ?? readWeek(turned(grid)) ?? readWeek(grid, shortDaysOf);
      week?.places.forEach((place) => readPlace(place, reading));
      if (!reading.timeNodes.length) reading.timeNodes = week?.timeNodes ?? [];
    });
  });
  const told = new Set(reading.meetings.map(({ courseName }) => courseName));
  const isTold = (meeting: Meeting) => reading.meetings.some((one) => one.courseName === meeting.courseName && one.day === meeting.day);
  const byClock = untold.meetings.filter((meeting) => !isTold(meeting));
  return {
    ...reading,
    meetings: [...reading.meetings, ...inOne(withoutRepeats(byClock))],
    unread: [...new Set([...unread, ...untold.unread.filter((name) => !told.has(name))])],
  };
}

/** The app sends a page and its frames as one text. Each is a document of its own: a frameset has no place for a table. */
export const documentsIn = (page: string): CheerioAPI[] =>
  page.split(/<!-- ?IFRAME [^]*?-->/).map((text) => load(text.replace(/\s+/g, ' ')));

function readDocuments(page: string, read: ($: CheerioAPI, reading: PageReading) => void): PageReading {
  const documents = documentsIn(page);
  const text = plain(documents.map(($) => $.root().text()).join('\n'));
  const [, from, to, term] = /(\d{4}) ?- ?(\d{4}) ?学年 ?第? ?([一二三123]) ?学期/.exec(text) ?? [];
  const [, ...start] = /(?:开学|第一周)\D{0,6}(\d{4})[-/.年](\d{1,2})[-/.月](\d{1,2})/.exec(text) ?? [];
  // "军事训练(共2周)" and "金工实习 共2周" are courses.
  const maxWeek = Number(/(?<!\()共 ?(\d\d) ?周/.exec(text)?.[1] ?? 0);
  const reading: PageReading = {
    meetings: [],
    unread: documents.flatMap(notesBelow),
    semester: from ? `${from}-${to}学年第${' 一二三'[Number(term)] ?? term}学期` : '',
    startDate: start.map((part) => part.padStart(2, '0')).join('-'),
    ...(maxWeek && { maxWeek }),
    timeNodes: [],
  };
  for (const $ of documents) read($, reading);
  return { ...reading, meetings: inOne(withoutRepeats(reading.meetings)), unread: [...new Set(reading.unread)] };
}

/** Some pages tell a class anew in each of its periods, or weeks. */
function inOne(meetings: Meeting[]): Meeting[] {
  const all: Meeting[] = [];
  for (const meeting of meetings) {
    const { startNode, step, startTime, endTime, startWeek, endWeek, type } = meeting;
    const clock = startTime ? { startTime, endTime } : {};
    const isLike = (one: Meeting, but: Partial<Meeting>) => isDeepStrictEqual({ ...one, ...but }, meeting);
    const above =
      step === 1 && all.find((one) => one.startNode + one.step === startNode && isLike(one, { startNode, step, ...clock }));
    const before = !type && all.find((one) => one.endWeek + 1 === startWeek && isLike(one, { startWeek, endWeek }));
    if (above) Object.assign(above, { step: above.step + 1 }, endTime && { endTime });
    else if (before) before.endWeek = endWeek;
    else all.push({ ...meeting });
  }
  return all;
}

/** Many systems tell a class once in each of its periods, in two frames, or in short beside all its details. */
function withoutRepeats(meetings: Meeting[]): Meeting[] {
  const says = (one: Meeting, less: Meeting) => [one.teacher, ''].includes(less.teacher) && [one.room, ''].includes(less.room);
  const known = new Map<string, Meeting[]>();
  for (const meeting of meetings) {
    const { teacher: _, room: __, ...place } = meeting;
    const key = JSON.stringify(place);
    const same = known.get(key) ?? [];
    if (same.some((one) => says(one, meeting))) continue;
    known.set(key, [...same.filter((one) => !says(meeting, one)), meeting]);
  }
  return [...known.values()].flat();
}

/** A course with a time that isn't told whole, or isn't understood, is named. */
function addCourse(reading: PageReading, courseName: string, times: ClassText['times'], isVague = false) {
  if (isVague || times.some(({ days, periods }) => !days || !periods)) reading.unread.push(courseName);
  if (isVague) return;
  const wholeTerm = [{ startWeek: 1, endWeek: reading.maxWeek ?? 20, type: undefined }];
  for (const { days = [], periods = [], weeks = wholeTerm, type = 0, teacher, room } of times) {
    for (const day of days) {
      for (const span of periods) {
        const meetings = weeks.map((one) => ({ courseName, teacher, room, day, ...span, ...one, type: one.type ?? type }));
        reading.meetings.push(...meetings);
      }
    }
  }
}

const WITHOUT_TIME = /(?:实践|其[他它]).{0,2}课|未安排|未排|无.{0,4}时间|unscheduled|without time/i;

/** "无", a number or date, a sentence, or the last line of a list. */
export const NO_COURSE = /^(?:[无無]|\d+|\d{1,2}[月/.-]\d{1,2}日?|[合总總小][计計].*|(?:[备備附]?[注註]|[说說]明)(?:[:：].*)?)$|[。！!:：]$|^[请請]/;

/** Beside or below the week stands "其他课程：毕业设计 9-16周；社会实践". */
const coursesIn = (notes: string): ClassText[] =>
  notes
    .replace(/^[^:：;；]{2,12}[:：]/, '')
    // "军事训练●王蕾(共2周)"
    .replace(/[★☆●○〇◆◇■□▲△※]/g, '/')
    .split(/[;；、]/)
    .map((course) => course.replace(/^\s*\d+[.)）]|(?:安排)?[在于](?=第?\d)/g, '').trim())
    .flatMap((course) => (course ? classesIn([[course]]) : []))
    .filter(({ courseName }) => courseName && !NO_COURSE.test(courseName));

function notesBelow($: CheerioAPI): string[] {
  const page = $.root().clone();
  page.find('table, script, style').remove();
  const notes = blocksOf(page).flat().filter((line) => WITHOUT_TIME.test(plain(/^[^:：]{2,12}(?=[:：])/.exec(line)?.[0] ?? '')));
  return notes.flatMap(coursesIn).map(({ courseName }) => courseName);
}

export function gridOf($: CheerioAPI, table: Cell['element']): Grid {
  const grid: Grid = [];
  const rows = table.find('tr').filter((_, line) => $(line).closest('table')[0] === table[0]);
  rows.each((row, line) => {
    let column = 0;
    $(line)
      .children('td, th')
      .each((_, child) => {
        while (grid[row]?.[column]) column++;
        const element = $(child);
        const blocks = blocksOf(element);
        const cell = { element, blocks, label: element.find('table').length ? '' : labelOf(blocks.flat()) };
        for (let down = 0; down < spanOf(element, 'rowspan'); down++) {
          for (let right = 0; right < spanOf(element, 'colspan'); right++) {
            (grid[row + down] ??= [])[column + right] = cell;
          }
        }
      });
  });
  const width = Math.max(0, ...grid.map((row) => row.length));
  return Array.from(grid, (row = []) => Array.from({ length: width }, (_, column) => row[column]));
}

/** Narrow columns have "上", "午" below each other, and "1", "2" for "1-2". */
const labelOf = (lines: string[]) =>
  lines
    .join(' ')
    .replace(/(?<=[\u4e00-\u9fff]) (?=[\u4e00-\u9fff])|(?<=第) | (?=节)/g, '')
    .replace(/^\d{1,2}(?: \d{1,2})+$/, (numbers) => numbers.replaceAll(' ', ','));

const spanOf = (element: Cell['element'], name: string) => Math.min(50, Math.max(1, Number(element.attr(name)) || 1));

function blocksOf(element: Cell['element']): string[][] {
  const copy = element.clone();
  copy.find('* + *').before(' ');
  // What has several lines of its own is a whole; of paragraphs, only where each has that isn't empty.
  const hasShort = copy.find('p:not(:has(br))').text().trim() !== '';
  copy.find(hasShort ? 'div, li' : 'div, li, p').has('div, p, br').before('\n\n').after('\n\n');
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

/** Cells of one day and the same periods. */
interface Place extends Row {
  cells: Cell[];
  day: number;
}

interface Row {
  /** Where each row is a week. */
  week?: number;
  /** Absent when one cell fills the row: a title, or a note. */
  label?: string;
  /** Absent when the row isn't a part of the day. */
  periods?: Periods;
}

interface Week {
  places: Place[];
  timeNodes: TimeNode[];
}

/** "体育 周三第5节" is a class. */
const CLASS_ON_DAY = /^(?:\d+[年月日号]|[^\u4e00-\u9fff])*(?!星期|周|礼拜|.曜)[\u4e00-\u9fff]|[\d一二三四五六七八九十] ?节|\d:\d/;
const daysOf = (row: Grid[number]) =>
  row.map((cell) => (cell && cell.label.length <= 30 && !CLASS_ON_DAY.test(plain(cell.label)) ? readDay(cell.label) : 0));
/** Some tables only say 一, 二, 三, or 月, 火, 水. */
const shortDaysOf = (row: Grid[number]) =>
  row.map((cell) => (cell?.label.length === 1 ? readDay(`周${cell.label}`) || readDay(`${cell.label}曜`) || readDay(`${cell.label}요일`) : 0));

const turned = (grid: Grid): Grid => (grid[0] ?? []).map((_, column) => grid.map((row) => row[column]));

/** A table with the days of the week above and the periods at the left, perhaps several times. Nothing for any other. */
function readWeek(grid: Grid, readHead = daysOf): Week | undefined {
  const heads = grid.flatMap((row, at) => {
    const days = readHead(row);
    const count = new Set(days.filter(Boolean)).size;
    // Evening and weekend schools have few days.
    return count >= 3 || (count === 2 && days.slice(1).every(Boolean)) ? [at] : [];
  });
  if (!heads.length) return undefined;
  const weeks = heads.map((head, at) => {
    const [first] = grid[head];
    // A head may have a second line: "课程", "教室".
    const rows = grid.slice(head + 1, heads[at + 1]).filter((row) => !first || row[0] !== first);
    return readDays(readHead(grid[head]), rows, /^(?:教学)?周[次数]?$|^weeks?$/i.test(plain(first?.label ?? '')));
  });
  return {
    places: weeks.flatMap(({ places }) => places),
    timeNodes: weeks.find(({ timeNodes }) => timeNodes.length)?.timeNodes ?? [],
  };
}

function readDays(days: number[], grid: Grid, isByWeek: boolean): Week {
  const heads = grid.map((row) => headOf(row, days.findIndex(Boolean)));
  const rows: Row[] = isByWeek
    ? heads.map((label) => ({ label, week: Number(/\d+/.exec(label ?? '')?.[0]) || undefined }))
    : readRows(withEnds(heads));
  const places: Place[] = [];
  grid.forEach((row, at) =>
    row.forEach((cell, column) => {
      const day = days[column];
      const isSeen = cell === grid[at - 1]?.[column] || (cell === row[column - 1] && day === days[column - 1]);
      if (!cell?.blocks.length || !day || isSeen) return;
      const { label, week, periods: first } = rows[at];
      const last = rows.findLast((one, other) => one.periods && other >= at && grid[other][column] === cell)?.periods;
      const step = first && last && last.startNode + last.step - first.startNode;
      const periods = step ? { ...first, ...(last.endTime && { endTime: last.endTime }), step } : undefined;
      // Some tables give the name, the teacher and the room a row each.
      const same = places.find((one) => periods && one.day === day && isEqual(one.periods, periods));
      if (same) same.cells.push(cell);
      else places.push({ cells: [cell], day, periods, label, week });
    }),
  );
  return { places, timeNodes: timesOf(rows) };
}

const isEqual = (a: Periods | undefined, b: Periods) => a?.startNode === b.startNode && a.step === b.step;

function headOf(row: Grid[number], firstDay: number): string | undefined {
  if (firstDay > 0 && row[0] === row[firstDay]) return undefined;
  const labels = [...new Set(row.slice(0, firstDay))].map((cell) => cell?.label ?? '');
  // Of "第二大节" and "3-4" beside it only the last says which periods.
  const exact = labels.findLastIndex((label) => readRowPeriods(label));
  return labels
    .filter((label, at) => at >= exact || !readRowPeriods(label))
    .join(' ')
    .trim();
}

/** A period at noon, in the evening or before the first: "第N節", "A", "第0節". */
const LETTERED = /^第?[A-Z0] ?节?(?=$|[ (])/;
const CLOCK = /(\d{1,2}):(\d{2}) ?([ap]?)m? ?-? ?(\d{1,2}):(\d{2}) ?([ap]?)m?/gi;

type Clock = Pick<TimeNode, 'startTime' | 'endTime'>;

/** "9-10 a.m." as "9:00-10:00 am", "8h30 à 10h" and "8.30-10.00" as "8:30-10:00" */
const withMinutes = (text: string) =>
  text
    .replace(/(?<![a-z])([ap])\. ?m\./gi, '$1m')
    .replace(/(\d)\.([0-5]\d ?[-–—] ?\d{1,2})\.(?=[0-5]\d)/g, '$1:$2:')
    .replace(/(\d) ?h(?: ?(\d\d))?(?!\w)/gi, (_, hour, past = '00') => `${hour}:${past}`)
    .replace(/(?<=\d(?: ?[ap]m)?) (?:to|à|a) (?=\d)/gi, '-')
    .replace(/(?<![\d:])\d{1,2}(?= ?(?:- ?\d{1,2}(?::\d\d)? ?)?[ap]m\b)/gi, '$&:00');

/** "8:00-9:35", "11:00 - 12:30 PM", "2:00-3:35" and "11:30-1:00", which nobody takes for the night */
const clocksIn = (text: string): Clock[] =>
  Array.from(withMinutes(plain(text)).matchAll(CLOCK), ([, hour, minutes, half, endHour, endMinutes, endHalf]) => {
    const clock = (at: string, past: string, isIn: string) =>
      `${isIn ? (Number(at) % 12) + (/p/i.test(isIn) ? 12 : 0) : at}:${past}`.padStart(5, '0');
    const lateHalf = endHalf || (!half && /^0?[1-5]$/.test(hour) ? 'p' : '');
    const endTime = clock(endHour, endMinutes, lateHalf);
    const startTime = clock(hour, minutes, half || lateHalf);
    const isPastNoon = !endHalf && startTime < '13' && endTime < startTime;
    return {
      startTime: half || startTime < endTime ? startTime : clock(hour, minutes, ''),
      endTime: isPastNoon ? clock(endHour, endMinutes, 'p') : endTime,
    };
  });

/** "9:00" or "1 pm" as "13:00-14:00": rows that only tell when they begin are as long as the shortest way to the next one. */
function withEnds(told: (string | undefined)[]): (string | undefined)[] {
  const hours = told.map((label = '') => /^(\d{1,2}) ?- ?(\d{1,2})$/.exec(plain(label)));
  // No period belongs to two rows: "8-9" above "9-10" are hours.
  const areHours = hours.some((one, at) => one && one[2] === hours[at + 1]?.[1]);
  const labels = areHours ? told.map((label, at) => (hours[at] ? `${hours[at][1]}:00-${hours[at][2]}:00` : label)) : told;
  let last = 0;
  const starts = labels.map((label = '') => {
    if (!/^\d{1,2}:\d\d ?(?:[ap]m)?$/i.test(withMinutes(plain(label)))) return NaN;
    const start = clockMinutes(clocksIn(`${label}-${label}`)[0].endTime);
    // "6:00" below "5:00" is in the evening.
    last = start < last ? start + 12 * 60 : start;
    return last;
  });
  // Between odd minutes lie breaks of which nothing is told.
  if (starts.some((start) => start % 30 > 0)) return labels;
  const ways = starts.map((start, at) => starts[at + 1] - start).filter((way) => way > 0);
  const length = ways.length ? Math.min(...ways) : 60;
  return labels.map((label, at) => (starts[at] >= 0 ? `${clockAt(starts[at])}-${clockAt(starts[at] + length)}` : label));
}

const clockAt = (minutes: number) =>
  [Math.floor(minutes / 60) % 24, Math.floor(minutes % 60)].map((part) => String(part).padStart(2, '0')).join(':');

/** From the first to the last: "8:00-8:45 8:55-9:40" is one row. */
function clockOfRow(label: string): Clock | undefined {
  const clocks = clocksIn(label);
  return clocks.length ? { startTime: clocks[0].startTime, endTime: clocks[clocks.length - 1].endTime } : undefined;
}

/** The usual periods that a class takes, the next one where it takes none. */
function periodsAt({ startTime, endTime }: Clock): Periods {
  const taken = DEFAULT_TIME_SLOTS.filter(({ start, end }) => start < endTime && end > startTime);
  const next = DEFAULT_TIME_SLOTS.find(({ start }) => start >= startTime) ?? DEFAULT_TIME_SLOTS[DEFAULT_TIME_SLOTS.length - 1];
  return { startNode: DEFAULT_TIME_SLOTS.indexOf(taken[0] ?? next) + 1, step: Math.max(1, taken.length) };
}

/** The periods of each row. A row without a head goes on with the one above. */
function readRows(labels: (string | undefined)[]): Row[] {
  const rows: Row[] = [];
  /** Some schools begin to count anew after noon. */
  let shift = 0;
  for (const label of labels) {
    const above = rows.at(-1);
    const periods = label && readRowPeriods(label);
    const before = rows.findLast((row) => row.periods)?.periods;
    if (periods && before && periods.startNode + shift < before.startNode) shift = before.startNode + before.step - 1;
    if (periods) rows.push({ label, periods: { ...periods, startNode: periods.startNode + shift } });
    else rows.push(label === '' && above ? above : { label });
  }
  const isLettered = rows.some(({ label = '' }) => LETTERED.test(plain(label)));
  if (!isLettered && rows.some(({ periods }) => periods)) return rows;
  // Where only clock times are told, or letters too, the periods are counted from above.
  const counts = (label: string) => (isLettered && (LETTERED.test(label) || readRowPeriods(label))) || !!clockOfRow(label);
  const times = [...new Set(rows.map(({ label = '' }) => label).filter((label) => counts(plain(label))))];
  return rows.map(({ label = '' }, at) => {
    const place = times.indexOf(label);
    // Whatever periods the table gets in the end, its classes keep the times that it tells.
    return place < 0 ? rows[at] : { label, periods: { startNode: place + 1, step: 1, ...(!isLettered && clockOfRow(label)) } };
  });
}

function timesOf(rows: Row[]): TimeNode[] {
  const times = rows.flatMap(({ label = '', periods }): TimeNode[] => {
    const clock = clockOfRow(label);
    return periods && clock ? lessonsIn(periods, clock) : [];
  });
  const each = times.filter(({ node }, at) => times.findIndex((one) => one.node === node) === at);
  // The app counts them from above, so that a gap would move all that follow.
  return each.every(({ node }, at) => node === at + 1) ? each : [];
}

/** Of several periods in a row only the first begin and the last end are told. Most lessons between them take 45 minutes. */
function lessonsIn({ startNode, step }: Periods, { startTime, endTime }: Clock): TimeNode[] {
  if (step === 1) return [{ node: startNode, startTime, endTime }];
  const start = clockMinutes(startTime);
  const whole = clockMinutes(endTime) - start;
  const lesson = Math.min(45, whole / step);
  const way = (whole - lesson) / (step - 1);
  return Array.from({ length: step }, (_, at) => ({
    node: startNode + at,
    startTime: clockAt(start + at * way),
    endTime: clockAt(start + at * way + lesson),
  }));
}

/** Rows that hold breaks and notes; only what tells weeks is a course there. */
const ASIDE = /备注|说明|注意|休|餐|饭|break|lunch|notes?$|remark/i;

function readPlace({ cells, day, periods, label, week }: Place, reading: PageReading) {
  const blocks = cells.flatMap((cell) => cell.blocks);
  const classes = classesIn(blocks, periods);
  const clocks = clocksIn(blocks.flat().join(' '));
  // A class of 9:10 may stand beside 9:00.
  const row = periods?.startTime && classes.length === 1 && clocks.length === 1 ? { ...periods, ...clocks[0] } : periods;
  if (row || classes.some(({ times }) => times.some(({ periods }) => periods))) {
    for (const { courseName, times, isVague } of classes) {
      // What the class itself says of its periods is more exact than the row that it stands in.
      const whole = times.map((time) => ({
        ...time,
        days: [day],
        periods: time.periods ?? (row && [row]),
        weeks: time.weeks ?? (week ? [{ startWeek: week, endWeek: week }] : undefined),
      }));
      if (courseName && !NO_COURSE.test(courseName)) addCourse(reading, courseName, whole, isVague);
    }
    return;
  }
  const isAside = label === undefined || ASIDE.test(plain(label));
  const text = blocks.flat().join(' ');
  const named = isAside ? coursesIn(text) : classes;
  if (isAside && !named.some(tellsWeeks) && !WITHOUT_TIME.test(plain(text.split(/[:：]/)[0]))) return;
  reading.unread.push(...named.map(({ courseName }) => courseName).filter((name) => name && !NO_COURSE.test(name)));
}

const tellsWeeks = ({ times, isVague }: ClassText) => isVague || times.some(({ weeks, type }) => weeks || type);

/** What the columns of a list tell of the time, all in one or each a part. */
const TIMES = {
  time: /^(?!.*(?:考试|申请|制表|[原现]上)).*时间|^(?!.*(?:exam|date|week)).*\b(?:times?|when|schedule|start|end|hora(?:rio|ire)?)\b/i,
  weeks: /^(?!.*(?:[学课]时|周几|时间)).*周|^weeks?$/i,
  day: /星期|周几|礼拜|^(?:(?:week)?days?|días?|jours?)$/i,
  periods: /^(?!.*时间).*节|^periods?$/i,
};

/** "课程设计 1-8周" is a class. */
const headsOf = (row: Grid[number]) =>
  row.map((cell) => {
    const label = plain(cell?.label ?? '');
    return label.length <= 20 && !readDay(label) && !/\d ?[周节]/.test(label) ? label : '';
  });

/** A list may have a column for each day, with a time or a cross below it. */
function daysAbove(row: Grid[number]): number[] {
  const days = row.map((cell) => (cell && cell.label.length <= 9 ? readDay(inChinese(cell.label)) : 0));
  return new Set(days).size > 3 ? days : [];
}

const worded = (line: string) => inChinese(withMinutes(line));

/** Reads a line a course, or several lines. False for a table that isn't such a list. */
function readList(grid: Grid, reading: PageReading, untold: Untold): boolean {
  const head = grid.findIndex((row) => {
    const heads = headsOf(row);
    const name = heads.findIndex((one) => HEADS.courseName.test(one));
    const tellsTime = (one: string, at: number) => row[at] !== row[name] && Object.values(TIMES).some((time) => time.test(one));
    return name >= 0 && (heads.some(tellsTime) || daysAbove(row).length > 0);
  });
  if (head < 0) return false;

  const heads = headsOf(grid[head]);
  const days = daysAbove(grid[head]);
  let [courseName, teacher] = ['', ''];
  for (const row of grid.slice(head + 1)) {
    if (new Set(row).size === 1) continue;
    const cellsUnder = (column: RegExp) => {
      const cells = row.filter((_, at) => column.test(heads[at]) && (column === TIMES.time || !TIMES.time.test(heads[at])));
      return [...new Set(cells)].map((cell) => cell?.blocks.flat() ?? []);
    };
    const under = (column: RegExp) => cellsUnder(column).flat();
    const inDays = row.flatMap((cell, at) => (days[at] && cell?.label ? worded(`周${WEEKDAYS[days[at] - 1]} ${asPeriods(cell.label.replace(/^\D$/, ''))}`) : []));
    const told = under(TIMES.time).map(worded);
    // The weeks beside a time are more exact than a column of them, which may still tell "单周".
    const areWeeksTold = readTimes(told).times.some(({ weeks }) => weeks);
    const inColumns = timeIn((column) => under(column).filter((one) => !areWeeksTold || column !== TIMES.weeks || !/\d/.test(one)), heads);
    const lines = [...inDays, ...told].filter(Boolean);
    const [name] = under(HEADS.courseName);
    // A second line may leave out what the first has told.
    if (name) [courseName, teacher] = [name, under(HEADS.teacher).join(' ')];
    if (!lines.length && !inColumns) {
      if (name && !NO_COURSE.test(name)) untold.unread.push(name);
      continue;
    }

    // The campus and the room may have a column each.
    const rooms = cellsUnder(HEADS.room);
    const parts = lines.length > 1 && rooms.some((room) => room.length === lines.length) ? lines.map((line) => [line]) : [lines];
    parts.forEach((line, at) => {
      const part = inColumns ? [inColumns, ...line] : line;
      const { times, isVague } = readTimes(part);
      const own = rooms.map((room) => (room.length === parts.length ? [room[at]] : room));
      // "教二101;教二102" are a room for each time.
      const each = own.map((room) => room.flatMap((one) => one.split(/[;；,，]/)));
      const roomAt = (place: number) =>
        own.map((room, column) => (each[column].length === times.length ? each[column][place] : room.join(' '))).join(' ').trim();
      const whole = times.map((time, place) => ({ ...time, teacher, room: roomAt(place) || time.room }));
      const clocks = clocksIn(part.join(' ')).map((clock) => [{ ...clock, ...periodsAt(clock) }]);
      if (!clocks.length || whole.some(({ periods }) => periods)) return addCourse(reading, courseName, whole, isVague);
      // One for all days, or one for each.
      const areClear = [1, whole.length].includes(clocks.length);
      const timed = whole.map((time, place) => ({ ...time, periods: areClear ? clocks[place % clocks.length] : undefined }));
      addCourse({ ...reading, ...untold }, courseName, timed, isVague);
    });
  }
  return true;
}

const asPeriods = (text: string) => text.replace(/^[\d\s,，、-]+$/, '第$&节');

/** Columns with bare numbers, as one text: "1-16周 周三 5-6节" */
function timeIn(under: (column: RegExp) => string[], heads: string[]): string {
  // The first and the last one may have a column each, and "单周" another.
  const weeks = plain(under(TIMES.weeks).reduce((told, one) => told + (/^第?\d+周?$/.test(one) ? '-' : ' ') + one, '').slice(1))
    .replace(/\d(?=$| ?[,(单双全])/g, '$&周');
  const day = inChinese(under(TIMES.day).join(' ')).replace(/^[1-7一二三四五六日天]$/, (one) => `周${WEEKDAYS[Number(one) - 1] ?? one}`);
  const [first, ...more] = under(TIMES.periods);
  // Either where they end or how many they are.
  const last = heads.includes('节数') ? Number(first) + Number(more[0]) - 1 : more.join('-');
  const periods = asPeriods([first, last].filter(Boolean).join('-'));
  return [weeks, day, periods].filter(Boolean).join(' ');
}

const WEEKDAYS = '一二三四五六日';
/**
 * "MWF", "TTh", "T R", "MoWeFr", perhaps with times after them, and then others: "MW 9:00-9:50, F 1:00-1:50", "M 1-2, W 3-4".
 * In "周一1-2节,S201" the S belongs to a room.
 */
const LETTERED_DAYS = /(?:^|(?<=[,;] ?)(?=\D+\d\d?(?::|-\d\d?(?!\d))))(?:(?:Mo|T[hu]|We|Fr|S[au]|[MTWRFSU])[ ,/]*)+(?=$|\d)/g;
const LETTERS: Record<string, number> = { M: 1, T: 2, W: 3, R: 4, Th: 4, F: 5, S: 6, U: 7, Su: 7 };
/** In English; then in Spanish and French, since "Mon 3 Mar" is a Monday. */
const NAMED_DAYS = [
  ['mon(?:day)?', 'tue(?:s(?:day)?)?', 'wed(?:s|nes(?:day)?)?', 'thu(?:rs?(?:day)?)?', 'fri(?:day)?', 'sat(?:ur(?:day)?)?', 'sun(?:day)?'],
  ['lun(?:es|di)?', 'mar(?:tes|di)?', 'mi[ée](?:rcoles)?|mer(?:credi)?', 'jue(?:ves)?|jeu(?:di)?', 'vie(?:rnes)?|ven(?:dredi)?',
    's[áa]b(?:ado)?|sam(?:edi)?', 'dom(?:ingo)?|dim(?:anche)?'],
].map((names) => new RegExp(`(?<!\\p{L})(?:${names.map((name) => `(${name})`).join('|')})(?!\\p{L})\\.?`, 'iu'));

/** Days in the words that the grammar of class texts knows. */
function inChinese(whole: string): string {
  const text = shortened(whole);
  const named = NAMED_DAYS.find((days) => days.test(text));
  return (named ? text.replace(new RegExp(named, 'giu'), (day) => `周${WEEKDAYS[readDay(day) - 1]}`) : text).replace(LETTERED_DAYS, (days) =>
    Array.from(days.matchAll(/([MTWRFSU])[a-z]?/g), ([day, letter]) => `周${WEEKDAYS[(LETTERS[day] ?? LETTERS[letter]) - 1]}`).join(','),
  );
}

/** 1 Monday to 7 Sunday, 0 when the text names no day. */
export function readDay(text: string): number {
  const [, chinese] = /(?:星期|周|礼拜)([一二三四五六日天])/.exec(plain(text)) ?? [];
  if (chinese) return WEEKDAYS.indexOf(chinese) + 1 || 7;
  const [, japanese, korean] = /([月火水木金土日])曜|([월화수목금토일])요일/.exec(text) ?? [];
  if (japanese || korean) return ('月火水木金土日'.indexOf(japanese) + 1 || '월화수목금토일'.indexOf(korean) + 1);
  const [, ...names] = NAMED_DAYS.map((days) => days.exec(text)).find(Boolean) ?? [];
  return names.findIndex(Boolean) + 1;
}

const NUMBER = '(?:\\d{1,2}|[一二三四五六七八九十]+)';
const BARE_PERIODS = new RegExp(`^(?:[上下中]午|[早晚]上?|[AP]M|morning|afternoon|evening)? ?(${NUMBER}(?: ?[-,] ?${NUMBER})*)(?![\\d:])`, 'i');

/** The head of a row may be a bare number: "3", "3-4", "上午 一" */
export function readRowPeriods(text: string): Periods | undefined {
  // Spreadsheets take "1-2" for a day: "1月2日", "1/2/25".
  const label = withMinutes(plain(text))
    .replace(/(\d{1,2})[月/](\d{1,2})(?:日|\/\d+)/, '$1-$2')
    .replace(/^(\d{1,2})\.(?=\d{1,2}$)/, '$1,')
    // The clock times may stand before the number: "08:00-08:45 1".
    .replace(/\d{1,2}:\d{2} ?- ?\d{1,2}:\d{2} (?=[\d ,-]+$)/, '');
  const [, numbers] = BARE_PERIODS.exec(label) ?? [];
  const [periods] = readTimes([label]).times[0].periods ?? (numbers ? readTimes([`第${numbers}节`]).times[0].periods : undefined) ?? [];
  return periods;
}
