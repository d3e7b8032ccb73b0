import { Hono } from 'hono';
import { z } from 'zod';
import type { GradeCourse, GradeOverview, GradeRecord, GradeResult, GradeSummary, GradeTerm } from '@/api/grades';
import type { World } from '../app';
import { bodyOf, ok, queryOf, Refusal, type Env } from '../reply';
import { areaData, newId, type Account, type Data } from '../store';

type StoredGrades = GradeRecord & { accountId: string; result: GradeResult };

/** The newest term of a student stands first. */
const kept = areaData('grades', { records: [] as StoredGrades[] });

const text = z.string().max(2000).optional();
const figure = z.number().optional();
const term = z.looseObject({ id: text, name: text }).optional();

/** What an app sends may come from anywhere; the fields that are worked with are checked. */
const gradeResult = z.looseObject({
  schemaVersion: text,
  parsedAt: text,
  term,
  courses: z
    .array(
      z.looseObject({
        courseName: z.string().min(1).max(200),
        credits: figure,
        term,
        score: z.looseObject({ value: figure, gradePoint: figure, status: text, passed: z.boolean().optional() }).default({}),
      }),
    )
    .min(1)
    .max(2000),
  summaries: z.array(z.looseObject({ scope: text, name: text })).max(100).optional(),
  warnings: z.array(z.unknown()).max(1000).optional(),
});

const toImport = z.object({ result: gradeResult, educational_system_id: z.string().max(100).optional() });

const pages = z.object({
  current: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(100),
});

export const grades = ({ store: { data }, now }: World) => {
  const ownRecords = ({ _id }: Account) => kept(data).records.filter(({ accountId }) => accountId === _id);
  const ownRecord = (account: Account, id: string) => {
    const found = ownRecords(account).find(({ _id }) => _id === id);
    if (!found) throw new Refusal(404, '成绩记录不存在');
    return found;
  };

  return new Hono<Env>()
    .get('/', (c) => {
      const { current, pageSize } = queryOf(c, pages);
      const all = ownRecords(c.get('account'));
      const page = all.slice((current - 1) * pageSize, current * pageSize);
      return ok(c, page.map(({ accountId, result, ...record }) => record), { overviews: overviewsOf(all), total: all.length });
    })
    .get('/:id', (c) => {
      const { accountId, ...record } = ownRecord(c.get('account'), c.req.param('id'));
      return ok(c, record);
    })
    .post('/import', async (c) => {
      const { result, educational_system_id: systemId } = await bodyOf(c, toImport);
      const records = importGrades(data, c.get('account'), result, systemId, now());
      return ok(c, { selectedRecordId: records[0]._id, records: records.map(({ accountId, result: _, ...one }) => one) });
    })
    .delete('/:id', (c) => {
      const gone = ownRecord(c.get('account'), c.req.param('id'));
      kept(data).records = kept(data).records.filter((one) => one !== gone);
      return ok(c);
    });
};

/** "2025-2026-1" and "2025-2026学年第一学期" are 20251. */
const sortKeyOf = ({ id = '', name = '' }: GradeTerm) => {
  const [, year = 0, part = ''] = /(\d{4})-\d{4}\D*?([1-3一二三])/.exec(`${id} ${name}`) ?? [];
  return Number(year) * 10 + (Number(part) || '一二三'.indexOf(part) + 1);
};

/** Within one term: by their codes where both have one, since a school may correct a name. */
const isSame = (one: GradeCourse, other: GradeCourse) =>
  one.courseCode && other.courseCode ? one.courseCode === other.courseCode : one.courseName === other.courseName;

/** A record for each term; one that is there already takes what is new. The newest comes first. */
export function importGrades(data: Data, account: Account, result: GradeResult, systemId = '', now: Date): StoredGrades[] {
  const { records } = kept(data);
  const courses = result.courses ?? [];
  const termOf = (course: GradeCourse): GradeTerm => result.term ?? course.term ?? {};
  const keyOf = ({ id, name }: GradeTerm = {}) => id || name || '';
  const terms = new Map(courses.map((course) => [keyOf(termOf(course)), termOf(course)]));

  const saved = [...terms.values()].map((one): StoredGrades => {
    const told = courses.filter((course) => keyOf(termOf(course)) === keyOf(one));
    const before = records.find(
      ({ accountId, educationalSystemId = '', term: known }) =>
        accountId === account._id && educationalSystemId === systemId && keyOf(known) === keyOf(one),
    );
    // A long list comes page by page: a grade of which this page tells nothing stays.
    const others = before?.result.courses?.filter(
      (known) => known.score?.status !== 'ongoing' && !told.some((course) => isSame(course, known)),
    );
    const own = [...told, ...(others ?? [])];
    const given = result.summaries?.find(({ scope, name }) => scope === 'term' && (terms.size === 1 || name === one.name));
    const { name: _, ...figures } = { ...given, ...summarise(own), scope: 'term' };
    const record: StoredGrades = {
      _id: before?._id ?? newId(),
      accountId: account._id,
      term: one,
      parsedAt: result.parsedAt ?? now.toISOString(),
      createTime: before?.createTime ?? now.toISOString(),
      courseCount: own.length,
      gpa: figures.gpa,
      gpaMaximum: figures.gpaMaximum,
      termSortKey: sortKeyOf(one),
      educationalSystemId: systemId || undefined,
      result: {
        ...result,
        term: one,
        courses: own,
        summaries: [figures, ...(result.summaries ?? []).filter(({ scope }) => scope === 'cumulative')],
        warnings: result.warnings?.filter((warning) => terms.size === 1 || String(warning).startsWith(one.name ?? '\n')),
      },
    };
    if (before) records.splice(records.indexOf(before), 1);
    records.push(record);
    return record;
  });
  const newestFirst = (a: GradeRecord, b: GradeRecord) => (b.termSortKey ?? 0) - (a.termSortKey ?? 0);
  records.sort(newestFirst);
  return saved.sort(newestFirst);
}

/** Of a course that was taken again, or whose make-up exam has a line of its own, the best result counts. */
function countedOf(courses: GradeCourse[]): GradeCourse[] {
  const worthOf = ({ score: { passed, value = 0 } = {} }: GradeCourse) => (passed ? 1000 + value : passed === false ? value : -1);
  const best = new Map<unknown, GradeCourse>();
  for (const course of courses) {
    // Without a code nobody knows whether "English" of two terms is one course.
    const key = course.courseCode ? `${course.courseCode} ${course.courseName}` : course;
    const known = best.get(key);
    if (!known || worthOf(course) > worthOf(known)) best.set(key, course);
  }
  return [...best.values()];
}

/** Long courses weigh more. Figures that the courses don't give are left out. */
function summarise(all: GradeCourse[]): GradeSummary {
  const courses = countedOf(all);
  const hasCredits = courses.some(({ credits }) => credits !== undefined);
  const mean = (valueOf: (course: GradeCourse) => number | undefined) => {
    let sum = 0;
    let weight = 0;
    for (const course of courses) {
      const value = valueOf(course);
      if (value === undefined) continue;
      const share = hasCredits ? (course.credits ?? 0) : 1;
      sum += value * share;
      weight += share;
    }
    // Without what the sum of fractions leaves behind: 2.365 would be written as 2.36.
    return weight ? Number((sum / weight).toPrecision(12)) : undefined;
  };
  const gpa = mean(({ score }) => score?.gradePoint);
  return {
    averageScore: mean(({ score }) => score?.value),
    ...(gpa !== undefined && { gpa, gpaMaximum: 5 }),
    earnedCredits: courses.reduce((sum, { credits = 0, score }) => sum + (score?.passed ? credits : 0), 0),
    failedCourseCount: courses.filter(({ score }) => score?.passed === false).length,
  };
}

/** Over all terms of a system, and over each of its school years. */
function overviewsOf(records: StoredGrades[]): GradeOverview[] {
  const figuresOf = (own: StoredGrades[]) => {
    const { failedCourseCount: _, ...figures } = summarise(own.flatMap(({ result }) => result.courses ?? []));
    return figures;
  };
  return [...new Set(records.map(({ educationalSystemId }) => educationalSystemId))].map((educationalSystemId) => {
    const own = records.filter((one) => one.educationalSystemId === educationalSystemId);
    const yearOf = ({ term: { id = '', name = '' } = {} }: GradeRecord) =>
      /^\d{4}-\d{4}学年/.exec(name)?.[0] ?? /^\d{4}-\d{4}/.exec(id)?.[0];
    // As it was known at the last import.
    const [latest] = own.toSorted((a, b) => (b.parsedAt ?? '').localeCompare(a.parsedAt ?? ''));
    const cumulative = latest.result.summaries?.find(({ scope }) => scope === 'cumulative');
    const years = new Set(own.map(yearOf).filter((year) => year !== undefined));
    return {
      educationalSystemId,
      summaries: [
        { ...cumulative, scope: 'cumulative', ...figuresOf(own) },
        ...[...years].map((year) => ({ scope: 'year', name: year, ...figuresOf(own.filter((one) => yearOf(one) === year)) })),
      ],
    };
  });
}
