import { setTimeout as wait } from 'node:timers/promises';
import { Hono, type Context } from 'hono';
import { streamSSE } from 'hono/streaming';
import { z } from 'zod';
import type { TableConfig } from '@/api/schedule';
import type { World } from '../app';
import { readPicture, readSpreadsheet } from '../reading/files';
import { gradeTables, readGradePage, toGradeResult, type GradeTables } from '../reading/grades';
import { readAnyTable, readByRule, type PageReading } from '../reading/timetable';
import { bodyOf, ok, Refusal, type Env } from '../reply';
import { languageOf } from '../texts';
import { importAsNewTable, importOverTable, standardImport, toStandardImport } from './imports';
import { HTML_RULE } from './parse-rules';
import { GRADE_RULES, PRACTICE, schoolById } from './schools';
import { needsSchool } from './tables';
import { timeNode } from './time-nodes';

const page = z.object({
  html: z.string().optional(),
  injectionResult: z.unknown().optional(),
  school_id: z.string().optional(),
  feature_parse_rule_id: z.string().optional(),
  allow_ai_fallback: z.boolean().default(false),
});

/** What a script rule found in a page. */
const scriptResult = z.object({
  scheduleConfig: z
    .object({
      semester: z.string().default(''),
      startDate: z.string().default(''),
      maxWeek: z.number().optional(),
      timeNodes: z.array(timeNode).default([]),
    })
    .loose(),
  courses: z.array(
    z.object({
      courseName: z.string().min(1),
      teacher: z.string().default(''),
      room: z.string().default(''),
      day: z.number().int().min(1).max(7),
      startNode: z.number().int().min(1),
      step: z.number().int().min(1),
      weeks: z.object({
        startWeek: z.number(),
        endWeek: z.number(),
        type: z.union([z.literal(0), z.literal(1), z.literal(2)]),
      }),
    }),
  ),
});

const gradePage = z.object({
  html: z.string().optional(),
  injectionResult: z.unknown().optional(),
  educational_system_id: z.string().optional(),
  feature_parse_rule_id: z.string().optional(),
});

const save = z.object({
  courseData: standardImport,
  tableName: z.string().trim().min(1).max(100),
  mode: z.enum(['create', 'overwrite']).default('create'),
  targetTableId: z.string().default(''),
  tableUpdates: z.record(z.string(), z.unknown()).default({}),
  configUpdates: z.record(z.string(), z.unknown()).default({}),
});

export const parse = ({ store: { data }, pace, now }: World) =>
  new Hono<Env>()
    .post('/course-html', async (c) => {
      const given = await bodyOf(c, page);
      const { injectionResult, html } = given;
      if (injectionResult !== undefined) {
        const reading = readScriptResult(injectionResult);
        return tellStepByStep(c, pace, () => reading);
      }
      if (!html) throw new Refusal(400, '请提供HTML代码或注入结果');
      return tellStepByStep(c, pace, () => readPage(html, given));
    })
    .post('/course-excel', async (c) => {
      const { file } = await bodyOf(c, z.object({ file: z.base64(), fileName: z.string() }));
      return tellStepByStep(c, pace, () => readSpreadsheet(Buffer.from(file, 'base64')));
    })
    .post('/course-image', async (c) => {
      const { image } = await bodyOf(c, z.object({ image: z.base64() }));
      return tellStepByStep(c, pace, () => readPicture(Buffer.from(image, 'base64')));
    })
    .post('/grade-html', async (c) => {
      const tables = readGrades(await bodyOf(c, gradePage));
      if (!tables.terms.some(({ rows }) => rows.length)) throw new Refusal(200, '当前页面没有成绩，请先打开成绩查询页面');
      return ok(c, toGradeResult(tables, now()));
    })
    .post('/save', async (c) => {
      const account = c.get('account');
      needsSchool(account);
      const { courseData, tableName, mode, targetTableId, tableUpdates, configUpdates } = await bodyOf(c, save);
      const saved =
        mode === 'create'
          ? importAsNewTable(data, account, tableName, courseData)
          : importOverTable(data, account, targetTableId, courseData, {
              table: tableUpdates,
              config: configUpdates as TableConfig,
            });
      return ok(c, saved, { message: '导入成功' });
    });

function readScriptResult(result: unknown): PageReading {
  const read = scriptResult.safeParse(result);
  if (!read.success) throw new Refusal(400, '注入结果格式无效，需包含 scheduleConfig 与 courses 数组');
  const { scheduleConfig, courses } = read.data;
  if (!courses.length) throw new Refusal(400, '未解析到课程数据');
  const { semester, startDate, maxWeek, timeNodes } = scheduleConfig;
  return { meetings: courses.map(({ weeks, ...one }) => ({ ...one, ...weeks })), unread: [], semester, startDate, maxWeek, timeNodes };
}

function readGrades({ injectionResult, html, ...given }: z.output<typeof gradePage>): GradeTables {
  if (injectionResult !== undefined) {
    const read = gradeTables.safeParse(injectionResult);
    if (!read.success) throw new Refusal(200, '注入结果格式无效，需包含 terms 数组');
    return read.data;
  }
  if (!html) throw new Refusal(200, '请提供HTML代码或注入结果');
  const [system] = PRACTICE.html.systems;
  if (given.feature_parse_rule_id !== GRADE_RULES.html && given.educational_system_id !== system._id) {
    throw new Refusal(200, '没有适用于该页面的成绩解析规则');
  }
  return { terms: readGradePage(html) };
}

function readPage(html: string, given: z.output<typeof page>): PageReading {
  const { school_id: schoolId = '', feature_parse_rule_id: ruleId, allow_ai_fallback: leniently } = given;
  if (leniently) {
    const reading = readAnyTable(html);
    if (!reading.meetings.length) throw new Refusal(200, '智能解析未找到课程，请确认已打开课表页面');
    return reading;
  }
  if (!/<table/i.test(html)) throw new Refusal(200, '当前页面没有课表，请先打开课表页面', 'COURSE_HTML_DATA_EMPTY');
  if (ruleId === HTML_RULE._id || schoolId === PRACTICE.html._id) {
    const reading = readByRule(html);
    if (!reading.meetings.length) throw new Refusal(200, '页面中没有课程数据', 'COURSE_HTML_DATA_EMPTY');
    return reading;
  }
  if (schoolById(schoolId)?.systems.length) throw new Refusal(200, '没有适用于该页面的解析规则', 'HTML_PARSE_FAILED');
  throw new Refusal(200, '解析失败：未找到可用的 HTML 解析规则', 'HTML_PARSE_RULE_NOT_FOUND');
}

/** Reads first and then shows the courses one after another, as the production server does while it still reads. */
function tellStepByStep(c: Context<Env>, pace: number, read: () => PageReading | Promise<PageReading>) {
  return streamSSE(c, async (stream) => {
    const tell = (event: string, data: unknown) => stream.writeSSE({ event, data: JSON.stringify(data) });
    await tell('start', {});
    await tell('progress', {});
    // The app hears these before the work begins.
    await wait(pace);
    try {
      // Only a browser tells its language here.
      const language = /^\w/.test(c.req.header('Accept-Language') ?? '') ? languageOf(c) : undefined;
      const result = toStandardImport(await read(), language);
      for (let shown = 1; shown <= result.courseList.length && !stream.aborted; shown++) {
        const courses = result.courseList.slice(0, shown).map(({ id, courseName, teacher }) => ({
          courseName,
          teacher,
          room: result.courseSchedules.find((one) => one.id === id)?.room ?? '',
        }));
        await tell('content_delta', { chunk: courses[shown - 1].courseName });
        await tell('partial_result', { courses });
        await wait(pace);
      }
      await tell('complete', { success: true, data: result });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      await tell('error', { message: error.message, errorCode: error.errorCode });
    }
  });
}
