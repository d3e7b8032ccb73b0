import { getWeeksForSlot, isInWeekRange } from '@/utils/timetable/visibility';
import { Refusal } from '../reply';
import { readPictureTable } from './picture';
import { readAnyTable, type Meeting, type PageReading } from './timetable';

/** Reads .xlsx and .xls, and the pages that many school systems save under the second name. */
export async function readSpreadsheet(file: Buffer): Promise<PageReading> {
  const isWide = file.subarray(0, 2).toString('latin1') === '\xff\xfe';
  const begin = file.subarray(isWide ? 2 : 0, 1024).toString(isWide ? 'utf16le' : 'latin1').replace(/^\xef\xbb\xbf/, '').trimStart();
  if (begin.startsWith('<') && !begin.startsWith('<?xml')) return readAnyTable(isWide ? file.toString('utf16le') : decodePage(file, begin));

  // Others save lines of text under the name of a spreadsheet.
  const isText = !file.subarray(0, 1024).includes(0);
  const sheets = await readSheets(isText ? decodePage(file, begin) : file).catch(() => {
    throw new Refusal(200, '无法读取该文件，请确认它未损坏且未设置密码');
  });
  const readings = sheets.length > 1 ? sheets.map(readAnyTable) : [];
  if (readings.some((one, at) => readings.slice(0, at).some((before) => areOfTwoStudents(one, before)))) {
    throw new Refusal(200, '该文件包含多张不同的课表，请只保留自己的那张工作表后重试');
  }
  return readAnyTable(sheets.join('\n'));
}

async function readSheets(file: Buffer | string): Promise<string[]> {
  const { read, utils } = await import('@e965/xlsx');
  // Periods such as "1-2" would be dates.
  const { SheetNames, Sheets } = read(file, { type: typeof file === 'string' ? 'string' : 'buffer', raw: true });
  return SheetNames.map((name) => {
    const sheet = Sheets[name];
    // Some files claim a million rows, though hardly any holds something.
    const { s: start } = utils.decode_range(sheet['!ref'] ?? 'A1');
    const cells = Object.keys(sheet)
      .filter((key) => !key.startsWith('!'))
      .map(utils.decode_cell)
      .filter(({ r, c }) => r < MOST_ROWS && c < MOST_COLUMNS);
    const last = (axis: 'r' | 'c') => cells.reduce((most, cell) => Math.max(most, cell[axis]), start[axis]);
    return utils.sheet_to_html({ ...sheet, '!ref': utils.encode_range(start, { r: last('r'), c: last('c') }) });
  });
}

/** No timetable has more. */
const MOST_ROWS = 2000;
const MOST_COLUMNS = 200;

/** Many schools keep a sheet for each group of students. Nobody is in two places at once, but for an oversight or two. */
const areOfTwoStudents = (one: PageReading, other: PageReading) =>
  one.meetings.filter((meeting) => other.meetings.some((before) => areAtOnce(meeting, before))).length > 2;

const areAtOnce = (one: Meeting, other: Meeting) =>
  one.courseName !== other.courseName &&
  one.day === other.day &&
  one.startNode < other.startNode + other.step &&
  other.startNode < one.startNode + one.step &&
  getWeeksForSlot(one.startWeek, one.endWeek, one.type).some((week) => isInWeekRange(other, week));

function decodePage(file: Buffer, begin: string): string {
  const [, told] = /charset\s*=\s*["']?([\w-]+)/i.exec(begin) ?? [];
  try {
    return new TextDecoder(told || 'utf-8', { fatal: !told }).decode(file);
  } catch {
    return new TextDecoder(isWestern(file) ? 'windows-1252' : 'gb18030').decode(file);
  }
}

/** A letter with an accent is one byte beyond ASCII, which stands alone; a Chinese sign has two. */
function isWestern(file: Buffer): boolean {
  const count = (bytes: RegExp) => file.toString('latin1').match(bytes)?.length ?? 0;
  return count(/(?<![\x80-\xff])[\x80-\xff](?![\x80-\xff])/g) > count(/[\x80-\xff]{2}/g);
}

export async function readPicture(file: Buffer): Promise<PageReading> {
  const table = await readPictureTable(file).catch((error) => {
    console.error('A picture could not be read:', error);
    throw new Refusal(200, '无法识别该图片，请换一张清晰的课表截图');
  });
  return readAnyTable(table);
}
