import { randomInt } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod';
import type { TableConfig } from '@/api/schedule';
import { splitAtWeek } from '@/utils/timetable/meetings';
import { isInWeekRange } from '@/utils/timetable/visibility';
import { DEFAULT_WEEK_STARTS_ON, getWeekInGrid, moveWithinWeek } from '@/utils/timetable/weeks';
import type { World } from '../app';
import { bodyOf, ok, queryOf, Refusal, type Env } from '../reply';
import { newId, type Account, type StoredAdjustment, type StoredRule, type StoredTable } from '../store';
import { textsIn } from '../texts';
import { writeCalendar } from './calendar';
import { importAsNewTable, standardImport } from './imports';
import { addTable, configOf, copyTable, needsSchool, orderTables, ownTable, removeRule, removeTable, tablesOf } from './tables';
import { clock, timeNode } from './time-nodes';

const name = z.string().trim().min(1).max(100);
/** An import brings texts of any length, which come back whenever something else of the class changes. */
const text = z.string().trim();
const week = z.number().int().min(1).max(60);
const period = z.number().int().min(1).max(30);

const table = z.object({
  tableName: name,
  semester: text,
  schoolYear: text,
  startDate: z.union([z.iso.date(), z.literal('')]),
  weekStartsOn: z.number().int().min(0).max(6),
  maxWeek: week,
});

const course = z.object({
  courseName: text.min(1),
  color: z.string().regex(/^#[0-9a-f]{6}$/i),
  teacher: text,
  credit: z.number().min(0),
  note: z.string(),
});

const meeting = z.object({
  startNode: period,
  step: period,
  room: text,
  teacher: text,
  ownTime: z.boolean(),
  startTime: clock.nullable(),
  endTime: clock.nullable(),
});

const rule = meeting.extend({
  courseId: z.string(),
  day: z.number().int().min(1).max(7),
  startWeek: week,
  endWeek: week,
  type: z.union([z.literal(0), z.literal(1), z.literal(2)]),
});

const adjustment = meeting.extend({
  sourceScheduleId: z.string(),
  originalDate: z.iso.date(),
  targetDate: z.iso.date(),
});

/** What a new record holds where its writer says nothing. */
const EMPTY_TABLE = {
  semester: '',
  schoolYear: '',
  startDate: '',
  weekStartsOn: DEFAULT_WEEK_STARTS_ON,
  maxWeek: 20,
  isDefault: false,
};
const EMPTY_COURSE = { color: '#1677FF', teacher: '', credit: 0, note: '' };
const EMPTY_MEETING = { startNode: 1, step: 1, room: '', teacher: '', ownTime: false, startTime: null, endTime: null };
const EMPTY_RULE = { ...EMPTY_MEETING, startWeek: 1, endWeek: 20, type: 0 as const };

const ofTable = z.object({ tableId: z.string() });
const newTable = table.extend({ isDefault: z.boolean() }).partial().required({ tableName: true });
const newCourse = course.partial().required({ courseName: true }).extend(ofTable.shape);
const newRule = rule.partial().required({ courseId: true, day: true }).extend(ofTable.shape);
const newAdjustment = adjustment
  .partial()
  .required({ sourceScheduleId: true, originalDate: true, targetDate: true });
/** Every screen sends its own part of the settings. */
const config = z.looseObject({ tableId: z.string(), timeNodes: z.array(timeNode).nullish() });

const flag = z.enum(['true', 'false']).default('false');
const lead = z.coerce.number().int().min(0).max(120).default(15);
const calendarExport = ofTable.extend({
  calendarName: z.string().trim().max(100).optional(),
  remind: flag,
  remindMinutes: lead,
  remindSecond: flag,
  remindSecondMinutes: lead,
});

const CODE_CHARACTERS = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789';
const CODE_LIFE = 7 * 24 * 60 * 60_000;

export function schedule({ store: { data }, now }: World) {
  /** A record of one of the student's own tables. */
  const own = <Kind extends { _id: string; tableId: string }>(records: Kind[], account: Account, id: string): Kind => {
    const record = records.find(({ _id }) => _id === id);
    if (!record || !tablesOf(data, account).some(({ _id }) => _id === record.tableId)) {
      throw new Refusal(404, '记录不存在');
    }
    return record;
  };

  const partsOf = (tableId: string) => {
    const inTable = (record: { tableId: string }) => record.tableId === tableId;
    return {
      courses: data.courses.filter(inTable),
      schedules: data.rules.filter(inTable),
      adjustments: data.adjustments.filter(inTable).map(withCourse),
    };
  };

  const withCourse = (one: StoredAdjustment) => {
    const courseId = data.rules.find(({ _id }) => _id === one.sourceScheduleId)?.courseId;
    return { ...one, courseId: data.courses.find(({ _id }) => _id === courseId) };
  };

  /** One class can be in one place only: moving it once more changes where it went. */
  const saveAdjustment = (account: Account, fields: z.infer<typeof newAdjustment>, id?: string) => {
    const { tableId } = own(data.rules, account, fields.sourceScheduleId);
    const existing = id
      ? own(data.adjustments, account, id)
      : data.adjustments.find(
          (one) => one.sourceScheduleId === fields.sourceScheduleId && one.originalDate === fields.originalDate,
        );
    const saved = sound({ ...EMPTY_MEETING, ...existing, ...fields, tableId, _id: existing?._id ?? newId() });
    data.adjustments = [...data.adjustments.filter((one) => one !== existing), saved];
    return withCourse(saved);
  };

  const tables = new Hono<Env>()
    .get('/', (c) => ok(c, tablesOf(data, c.get('account'))))
    .post('/', async (c) => {
      needsSchool(c.get('account'));
      const fields = await bodyOf(c, newTable);
      return ok(c, addTable(data, c.get('account'), { ...EMPTY_TABLE, ...fields }), { message: '创建成功' });
    })
    .post('/reorder', async (c) => {
      const account = c.get('account');
      const { orderedIds } = await bodyOf(c, z.object({ orderedIds: z.array(z.string()) }));
      const all = tablesOf(data, account);
      const named = orderedIds.flatMap((id) => all.filter(({ _id }) => _id === id));
      orderTables(data, account, [...new Set([...named, ...all])]);
      return ok(c, { orderedIds: tablesOf(data, account).map(({ _id }) => _id) });
    })
    .get('/:id', (c) => ok(c, ownTable(data, c.get('account'), c.req.param('id'))))
    .put('/:id', async (c) => {
      const found = ownTable(data, c.get('account'), c.req.param('id'));
      return ok(c, Object.assign(found, await bodyOf(c, table.partial())), { message: '更新成功' });
    })
    .delete('/:id', (c) => {
      removeTable(data, c.get('account'), ownTable(data, c.get('account'), c.req.param('id')));
      return ok(c, null, { message: '删除成功' });
    });

  const courses = new Hono<Env>()
    .get('/', (c) => ok(c, partsOf(ownTable(data, c.get('account'), queryOf(c, ofTable).tableId)._id).courses))
    .post('/', async (c) => {
      const fields = await bodyOf(c, newCourse);
      ownTable(data, c.get('account'), fields.tableId);
      const created = { ...EMPTY_COURSE, ...fields, _id: newId() };
      data.courses.push(created);
      return ok(c, created, { message: '创建成功' });
    })
    .put('/:id', async (c) => {
      const found = own(data.courses, c.get('account'), c.req.param('id'));
      return ok(c, Object.assign(found, await bodyOf(c, course.partial())), { message: '更新成功' });
    })
    .delete('/:id', (c) => {
      const found = own(data.courses, c.get('account'), c.req.param('id'));
      data.rules.filter(({ courseId }) => courseId === found._id).forEach((one) => removeRule(data, one));
      data.courses = data.courses.filter((one) => one !== found);
      return ok(c, null, { message: '删除成功' });
    });

  const schedules = new Hono<Env>()
    .get('/', (c) => {
      const { tableId, day } = queryOf(c, ofTable.extend({ day: z.coerce.number().optional() }));
      const all = partsOf(ownTable(data, c.get('account'), tableId)._id).schedules;
      return ok(c, day ? all.filter((one) => one.day === day) : all);
    })
    .post('/', async (c) => {
      const fields = await bodyOf(c, newRule);
      const { tableId } = own(data.courses, c.get('account'), fields.courseId);
      const created = sound({ ...EMPTY_RULE, ...fields, tableId, _id: newId() });
      data.rules.push(created);
      return ok(c, created, { message: '创建成功' });
    })
    .put('/:id', async (c) => {
      const found = own(data.rules, c.get('account'), c.req.param('id'));
      const { courseId = found.courseId, ...fields } = await bodyOf(c, rule.partial());
      const { tableId } = own(data.courses, c.get('account'), courseId);
      if (tableId !== found.tableId) throw new Refusal(400, '课程不属于该课表');
      const changed = sound({ ...found, ...fields, courseId });
      followNewDay(found, changed.day);
      return ok(c, Object.assign(found, changed), { message: '更新成功' });
    })
    .post('/:id/move-week', async (c) => {
      const found = own(data.rules, c.get('account'), c.req.param('id'));
      const { applyWeek, ...place } = await bodyOf(
        c,
        rule.pick({ day: true, startNode: true }).extend({ applyWeek: week }),
      );
      const parts = splitAtWeek(found, applyWeek, place).map((part, at) => ({ ...part, _id: at ? newId() : found._id }));
      if (!parts.length) throw new Refusal(400, '该周没有这门课');
      data.rules = data.rules.flatMap((one) => (one === found ? parts : one));

      const calendar = ownTable(data, c.get('account'), found.tableId);
      for (const one of data.adjustments.filter(({ sourceScheduleId }) => sourceScheduleId === found._id)) {
        const original = getWeekInGrid(one.originalDate, calendar, now());
        one.sourceScheduleId = parts.find((part) => isInWeekRange(part, original))?._id ?? found._id;
      }
      return ok(c, parts, { message: '更新成功' });
    })
    .delete('/:id', (c) => {
      removeRule(data, own(data.rules, c.get('account'), c.req.param('id')));
      return ok(c, null, { message: '删除成功' });
    });

  /** Classes that were moved away from a meeting stay away when the meeting itself changes its weekday. */
  const followNewDay = (found: StoredRule, day: number) => {
    const { weekStartsOn } = data.tables.find(({ _id }) => _id === found.tableId) as StoredTable;
    for (const one of data.adjustments.filter(({ sourceScheduleId }) => sourceScheduleId === found._id)) {
      one.originalDate = moveWithinWeek(one.originalDate, found.day, day, weekStartsOn);
    }
  };

  const adjustments = new Hono<Env>()
    .get('/', (c) => ok(c, partsOf(ownTable(data, c.get('account'), queryOf(c, ofTable).tableId)._id).adjustments))
    .post('/', async (c) => ok(c, saveAdjustment(c.get('account'), await bodyOf(c, newAdjustment))))
    .post('/batch', async (c) => {
      const { items } = await bodyOf(
        c,
        z.object({ items: z.array(newAdjustment.extend({ adjustmentId: z.string().nullish() })).min(1) }),
      );
      const account = c.get('account');
      // All of a day or nothing.
      items.forEach(({ sourceScheduleId, adjustmentId }) => {
        own(data.rules, account, sourceScheduleId);
        if (adjustmentId) own(data.adjustments, account, adjustmentId);
      });
      return ok(c, items.map(({ adjustmentId, ...fields }) => saveAdjustment(account, fields, adjustmentId || undefined)));
    })
    .put('/:id', async (c) =>
      ok(c, saveAdjustment(c.get('account'), await bodyOf(c, newAdjustment), c.req.param('id'))),
    )
    .delete('/:id', (c) => {
      const found = own(data.adjustments, c.get('account'), c.req.param('id'));
      data.adjustments = data.adjustments.filter((one) => one !== found);
      return ok(c, null, { message: '删除成功' });
    });

  const settings = new Hono<Env>()
    .get('/', (c) => {
      const { _id } = ownTable(data, c.get('account'), queryOf(c, ofTable).tableId);
      return ok(c, { ...configOf(data, _id), tableId: _id });
    })
    .put('/', async (c) => {
      const { tableId, ...fields } = await bodyOf(c, config);
      ownTable(data, c.get('account'), tableId);
      data.configs[tableId] = { ...data.configs[tableId], ...(fields as TableConfig) };
      return ok(c, { ...configOf(data, tableId), tableId }, { message: '更新成功' });
    })
    .post('/reset', async (c) => {
      const { _id } = ownTable(data, c.get('account'), (await bodyOf(c, ofTable)).tableId);
      delete data.configs[_id];
      return ok(c, { ...configOf(data, _id), tableId: _id });
    });

  const sharing = new Hono<Env>()
    .post('/', async (c) => {
      const { _id: tableId } = ownTable(data, c.get('account'), (await bodyOf(c, ofTable)).tableId);
      const shareCode = Array.from({ length: 8 }, () => CODE_CHARACTERS[randomInt(CODE_CHARACTERS.length)]).join('');
      data.shareCodes[shareCode] = { tableId, until: now().getTime() + CODE_LIFE };
      return ok(c, { shareCode });
    })
    .post('/import', async (c) => {
      const { code } = await bodyOf(c, z.object({ code: z.string().trim().toUpperCase() }));
      const shared = Object.hasOwn(data.shareCodes, code) ? data.shareCodes[code] : undefined;
      const source = data.tables.find(({ _id }) => _id === shared?.tableId);
      if (!shared || !source || shared.until < now().getTime()) throw new Refusal(200, '分享码无效或已过期');
      return ok(c, { tableId: copyTable(data, source, c.get('account'))._id });
    });

  return new Hono<Env>()
    .route('/tables', tables)
    .route('/courses', courses)
    .route('/schedules', schedules)
    .route('/adjustments', adjustments)
    .route('/config', settings)
    .route('/share-code', sharing)
    .post('/import-as-new-table', async (c) => {
      needsSchool(c.get('account'));
      const { tableName, ...given } = await bodyOf(c, standardImport.extend({ tableName: name }));
      return ok(c, importAsNewTable(data, c.get('account'), tableName, given), { message: '导入成功' });
    })
    // Only another platform's phones have such tokens; the app clears what an older version left.
    .post('/live-activity-token', (c) => ok(c))
    .post('/push-to-start-token', (c) => ok(c))
    .get('/export/ics', (c) => {
      const { tableId, calendarName, ...reminders } = queryOf(c, calendarExport);
      const table = ownTable(data, c.get('account'), tableId);
      const calendar = writeCalendar(
        { table, ...partsOf(tableId), config: configOf(data, tableId) },
        {
          name: calendarName || table.tableName,
          remindMinutes: [
            ...(reminders.remind === 'true' ? [reminders.remindMinutes] : []),
            ...(reminders.remindSecond === 'true' ? [reminders.remindSecondMinutes] : []),
          ],
          texts: textsIn(c.req.header('x-app-language')),
          today: now(),
        },
      );
      return c.body(calendar, 200, { 'Content-Type': 'text/calendar; charset=utf-8' });
    })
    .get('/full', (c) => {
      const found = ownTable(data, c.get('account'), queryOf(c, ofTable).tableId);
      return ok(c, { table: found, ...partsOf(found._id), config: configOf(data, found._id) });
    });
}

/** Clock times count only for a meeting that has its own, and then both are needed. */
function sound<Record extends z.infer<typeof meeting> & { startWeek?: number; endWeek?: number }>(record: Record): Record {
  const { ownTime, startTime, endTime, startWeek = 1, endWeek = startWeek } = record;
  if (endWeek < startWeek) throw new Refusal(400, '结束周不能早于开始周');
  if (!ownTime) return { ...record, startTime: null, endTime: null };
  if (!startTime || !endTime || endTime <= startTime) throw new Refusal(400, '请填写正确的上课时间');
  return record;
}
