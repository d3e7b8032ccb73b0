import { z } from 'zod';
import type { TableConfig, WeekType } from '@/api/schedule';
import type { LanguageCode } from '@/i18n/languages';
import { joinList } from '@/i18n/writing';
import { courseKey, coursesOf, meetingKey, meetingsOf, type StandardImport } from '@/utils/import/standard-import';
import { isClockTime } from '@/utils/timetable/breaks';
import { DEFAULT_COURSE_COLOR, PARSED_SCHEDULE_SOFT_COLORS } from '@/utils/timetable/defaults';
import type { PageReading } from '../reading/timetable';
import { Refusal } from '../reply';
import { newId, type Account, type Data } from '../store';
import { say, textsIn } from '../texts';
import { addTable, clearTable, ownTable } from './tables';
import { timeNode } from './time-nodes';

const WITHOUT_TIME = say(
  '未安排时间：',
  '未安排時間：',
  'Without a set time: ',
  '時間未定：',
  '시간 미정: ',
  'Sans horaire fixe\u00a0: ',
  'Sin horario fijo: ',
);

/** What was read of a page, in the form in which the app previews it and sends it back. */
export function toStandardImport({ meetings, unread, ...config }: PageReading, language: LanguageCode = 'zh-CN') {
  const names = [...new Set(meetings.map(({ courseName }) => courseName))];
  return {
    scheduleConfig: {
      ...config,
      tableName: textsIn(language).schedule.mySchedule,
      ...(unread.length ? { note: WITHOUT_TIME[language] + joinList(unread, language), showTableNote: true } : {}),
    },
    courseList: names.map((courseName, place) => ({
      id: place + 1,
      courseName,
      color: PARSED_SCHEDULE_SOFT_COLORS[place % PARSED_SCHEDULE_SOFT_COLORS.length],
      credit: 0,
      teacher: meetings.find((one) => one.courseName === courseName)?.teacher ?? '',
      note: '',
    })),
    courseSchedules: meetings.map(({ courseName, ...meeting }) => ({
      ...meeting,
      ...(meeting.startTime && { ownTime: true }),
      id: names.indexOf(courseName) + 1,
    })),
  } satisfies StandardImport;
}

const id = z.union([z.string(), z.number()]).nullish();
const text = z.string().nullish();
const count = z.coerce.number().int().min(1).max(60);

const course = z.looseObject({
  id,
  _id: id,
  courseId: id,
  courseName: text,
  name: text,
  color: text,
  credit: z.coerce.number().catch(0),
  teacher: text,
  note: text,
});

const clockTime = z.string().refine(isClockTime).nullish().catch(null);

const meeting = z.looseObject({
  id,
  courseId: id,
  day: z.coerce.number().int().min(1).max(7),
  startNode: count,
  step: count,
  startWeek: count.catch(1),
  endWeek: count,
  type: z.coerce.number().int().min(0).max(2).catch(0),
  room: text,
  teacher: text,
  startTime: clockTime,
  endTime: clockTime,
});

const list = z.array(z.unknown()).nullish();

/** A `StandardImport` as it is sent; the courses and meetings are read when it is saved. */
export const standardImport = z.looseObject({
  scheduleConfig: z.record(z.string(), z.unknown()).nullish(),
  courseList: list,
  courses: list,
  courseSchedules: list,
  schedules: list,
  timeNodes: z.array(timeNode).nullish(),
});

type GivenImport = z.output<typeof standardImport>;

const tableFields = z.looseObject({
  semester: z.string().catch(''),
  schoolYear: z.string().catch(''),
  startDate: z.iso.date().catch(''),
  weekStartsOn: z.number().int().min(0).max(6).catch(1),
  maxWeek: count.catch(20),
  timeNodes: z.array(timeNode).catch([]),
});

export function importAsNewTable(data: Data, account: Account, tableName: string, given: GivenImport) {
  const contents = readImport(given);
  const { semester, schoolYear, startDate, weekStartsOn, maxWeek, timeNodes, tableName: _, ...settings } =
    tableFields.parse(given.scheduleConfig ?? {});
  const table = { tableName, semester, schoolYear, startDate, weekStartsOn, maxWeek, isDefault: false };
  const { _id: tableId } = addTable(data, account, table);

  const nodes = given.timeNodes?.length ? given.timeNodes : timeNodes;
  data.configs[tableId] = { ...settings, ...(nodes.length ? { timeNodes: nodes } : {}) };
  return fill(data, tableId, contents);
}

/** Courses and moved classes make way; name, term and settings change only where the student said so. */
export function importOverTable(
  data: Data,
  account: Account,
  targetId: string,
  given: GivenImport,
  updates: { table: Record<string, unknown>; config: TableConfig },
) {
  const table = ownTable(data, account, targetId);
  const contents = readImport(given);
  const { tableName } = updates.table;
  const { semester, startDate, weekStartsOn, maxWeek } = tableFields.parse({ ...table, ...updates.table });
  Object.assign(table, { semester, startDate, weekStartsOn, maxWeek, tableName: tableName || table.tableName });
  data.configs[targetId] = { ...data.configs[targetId], ...updates.config };
  clearTable(data, targetId);
  return fill(data, targetId, contents);
}

type Contents = ReturnType<typeof readImport>;

/** Reads everything before anything is written, so that a faulty import leaves the tables as they are. */
function readImport(given: GivenImport) {
  const read = z.object({ courses: z.array(course), meetings: z.array(meeting) }).safeParse({
    courses: coursesOf(given),
    meetings: meetingsOf(given),
  });
  if (!read.success) throw new Refusal(400, `保存失败：${read.error.issues[0].path.join('.')} 无效`);
  if (!read.data.courses.length) throw new Refusal(400, '缺少课程数据');
  return read.data;
}

function fill(data: Data, tableId: string, { courses, meetings }: Contents) {
  const ids = new Map<string, string>();
  for (const one of courses) {
    const _id = newId();
    ids.set(courseKey(one), _id);
    data.courses.push({
      _id,
      tableId,
      courseName: one.courseName || one.name || '未命名课程',
      color: /^#[0-9a-f]{6}$/i.test(one.color ?? '') ? (one.color as string) : DEFAULT_COURSE_COLOR,
      teacher: one.teacher ?? '',
      credit: one.credit,
      note: one.note ?? '',
    });
  }
  for (const one of meetings) {
    const courseId = ids.get(meetingKey(one));
    if (!courseId) continue;
    const { day, startNode, step, startWeek, endWeek, type, room, teacher, startTime, endTime } = one;
    const hasOwnTime = !!startTime && !!endTime;
    data.rules.push({
      _id: newId(),
      tableId,
      courseId,
      day,
      startNode,
      step,
      startWeek,
      endWeek,
      type: type as WeekType,
      room: room ?? '',
      teacher: teacher ?? '',
      ownTime: hasOwnTime,
      startTime: hasOwnTime ? startTime : null,
      endTime: hasOwnTime ? endTime : null,
    });
  }
  return { tableId, coursesCount: courses.length };
}
