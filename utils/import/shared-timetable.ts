import type { WeekType } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { serviceAddress } from '@/utils/http/config';
import { decodeGb18030 } from './gb18030';
import type { ImportKey, StandardImport } from './standard-import';

/** The share code in a message of the other app; one in its brackets counts before any other. */
export function extractWakeUpShareKey(text: unknown): string | null {
  if (typeof text !== 'string') return null;
  const [, key = null] = /[「『]\s*([0-9a-f]{32})\s*[」』]/i.exec(text) ?? /\b([0-9a-f]{32})\b/i.exec(text) ?? [];
  return key;
}

/** Some phones hand Chinese text over in the wrong character set. It is read anew if that brings the share code to light. */
export async function fixClipboardEncoding(text: string): Promise<string> {
  if (!text || extractWakeUpShareKey(text)) return text;
  const readings = [Uint8Array.from([...text], (sign) => sign.charCodeAt(0)), new TextEncoder().encode(text)];
  for (const bytes of readings) {
    const decoded = await decodeGb18030(bytes).catch(() => '');
    if (extractWakeUpShareKey(decoded)) return decoded;
  }
  return text;
}

interface ShareReply {
  /** 1 when the share is there. */
  status?: unknown;
  message?: string;
  data?: unknown;
}

/** How long the student waits for an answer that may never come. */
const PATIENCE = 30_000;

/** Asks the other app's own service, which knows nothing of our students. */
export async function fetchWakeUpSchedule(key: string): Promise<StandardImport> {
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), PATIENCE);
  try {
    const response = await fetch(`${serviceAddress('timetableShareUrl')}?key=${encodeURIComponent(key)}`, {
      headers: { Accept: 'application/json', 'Accept-Encoding': 'identity', 'User-Agent': 'okhttp/4.12.0' },
      signal: patience.signal,
    }).catch(noAnswer);
    if (!response.ok) throw new Error(translate('schedule.import.thirdPartyRefused', { status: response.status }));
    const { status, message, data }: ShareReply = (await response.json().catch(noAnswer)) ?? {};
    if (status !== 1) throw new Error(message || '分享已失效或不存在');
    if (typeof data !== 'string' || !data.trim()) {
      throw new Error('分享数据为空，可能已失效或网络未完整返回，请让好友重新分享后再试');
    }
    return parseWakeUpDataString(data, translate('schedule.import.thirdPartyTableName'));
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Nothing came, or the page of a café's network in its place. Without a message: the screen has a sentence for it in the
 * student's language.
 */
function noAnswer(): never {
  throw new Error();
}

interface SharedPeriod {
  node?: number | null;
  startTime?: string;
  endTime?: string;
}

interface SharedTable {
  tableName?: string;
  /** "2025.9.1" */
  startDate?: string;
  maxWeek?: number | null;
  /** How many periods are in use: there are always 60, the rest with any times. */
  nodes?: number | null;
  sundayFirst?: boolean;
}

interface SharedCourse {
  id: ImportKey;
  courseName?: string;
  color?: string;
  credit?: number | null;
  note?: string;
}

interface SharedMeeting {
  /** The course's. */
  id: ImportKey;
  /** 1 Monday to 7 Sunday. */
  day: number;
  startNode: number;
  step?: number | null;
  room?: string;
  teacher?: string;
  startWeek?: number | null;
  endWeek?: number | null;
  type?: WeekType | null;
  /** It has clock times in place of periods. */
  ownTime?: boolean;
  startTime?: string;
  endTime?: string;
}

/** Five lines: one of no interest, periods, table, courses, weekly meetings. */
export function parseWakeUpDataString(text: string, unnamed = '导入的课表'): StandardImport {
  const lines = text.trim().split('\n').filter(Boolean);
  const table = readJson(lines[2]) as SharedTable | undefined;
  const courses = readJson(lines[3]) as SharedCourse[] | undefined;
  const meetings = readJson(lines[4]) as SharedMeeting[] | undefined;
  if (!table || !Array.isArray(courses) || !Array.isArray(meetings)) {
    throw new Error(translate('schedule.import.thirdPartyIncomplete', { count: lines.length }));
  }
  const inUse = Math.max(table.nodes || Infinity, ...meetings.map(({ startNode, step }) => startNode + (step ?? 1) - 1));
  const timeNodes = readPeriods(lines[1]).filter(({ node }) => !(node > inUse));
  const startDate = isoDate(table.startDate);
  const { semester, schoolYear } = deriveSemesterFromStartDate(startDate);
  const teacherOf = (course: ImportKey) => meetings.find(({ id, teacher }) => id === course && teacher)?.teacher ?? '';
  return {
    scheduleConfig: {
      tableName: table.tableName || unnamed,
      semester,
      schoolYear,
      ...(startDate && { startDate }),
      maxWeek: table.maxWeek ?? 20,
      ...(table.sundayFirst && { weekStartsOn: 0 }),
      ...(timeNodes.length > 0 && { timeNodes }),
    },
    courseList: courses.map(({ id, courseName, color, credit, note }) => ({
      id,
      courseName: courseName || '',
      color,
      credit: credit ?? 0,
      teacher: teacherOf(id),
      note: note || '',
    })),
    courseSchedules: meetings.map(({ id, day, startNode, step, room, teacher, startWeek, endWeek, type, ...own }) => ({
      id,
      day,
      startNode,
      step: step ?? 1,
      room: room || '',
      startWeek: startWeek ?? 1,
      endWeek: endWeek ?? 20,
      type: type ?? 0,
      ...(own.ownTime && own.startTime && own.endTime && { ownTime: true, startTime: own.startTime, endTime: own.endTime }),
      // A course may have a second teacher.
      ...(teacher && teacher !== teacherOf(id) && { teacher }),
    })),
  };
}

function readJson(line: string | undefined): unknown {
  try {
    return JSON.parse(line ?? '');
  } catch {
    return undefined;
  }
}

/** A share without readable periods is still a timetable. */
function readPeriods(line: string) {
  const periods = readJson(line);
  if (!Array.isArray(periods)) return [];
  return (periods as SharedPeriod[])
    .flatMap(({ node, startTime, endTime }) => (node != null && startTime && endTime ? [{ node, startTime, endTime }] : []))
    .sort((a, b) => a.node - b.node);
}

/** "2025.9.1" as "2025-09-01": some phones read no other form. */
const isoDate = (date: string | undefined) =>
  (date ?? '').replaceAll('.', '-').replace(/-(\d)(?!\d)/g, '-0$1');

/** A school year begins in August, its second semester in February. */
export function deriveSemesterFromStartDate(startDate: string | undefined): { semester: string; schoolYear: string } {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})$/.exec(startDate ?? '')?.map(Number) ?? [];
  const isDate = !!month && new Date(Date.UTC(year, month - 1, day)).getUTCMonth() === month - 1;
  if (!isDate) return { semester: '', schoolYear: '' };
  const first = month >= 8 ? year : year - 1;
  const schoolYear = `${first}-${first + 1}`;
  return { schoolYear, semester: `${schoolYear}学年第${month >= 2 && month <= 7 ? '二' : '一'}学期` };
}
