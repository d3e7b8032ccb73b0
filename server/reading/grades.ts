import { z } from 'zod';
import type { GradeCourse, GradeRanking, GradeResult, GradeScore, GradeSummary, GradeTerm } from '@/api/grades';
import type { GradeRow, GradeTermTable } from '../outside/practice-school/grades';
import { plain } from './class-text';
import { documentsIn, gridOf, NO_COURSE, type Grid } from './timetable';

const text = z.string().max(200).default('');

/** What a script rule found in a grade page. */
export const gradeTables = z.object({
  terms: z
    .array(
      z.object({
        id: text,
        name: text,
        classRank: text,
        majorRank: text,
        rows: z
          .array(
            z.object({
              code: text,
              name: z.string().min(1).max(200),
              kind: text,
              credits: text,
              score: text,
              method: text,
              parts: text,
              exams: text,
              rank: text,
              published: text,
              remark: text,
            }),
          )
          .max(500),
      }),
    )
    .max(50),
  /** Over all terms, from the university's student service. */
  rankings: z
    .object({ majorRank: z.number(), majorCount: z.number(), classRank: z.number(), classCount: z.number() })
    .optional(),
});

export type GradeTables = Omit<z.output<typeof gradeTables>, 'terms'> & { terms: GradeTermTable[] };

/** The columns of a page that the server reads by itself, in their order. */
export const GRADE_COLUMNS = {
  code: '课程代码',
  name: '课程名称',
  kind: '课程性质',
  credits: '学分',
  score: '成绩',
  method: '考核方式',
  parts: '平时/期末',
  exams: '考试记录',
  rank: '课程排名',
  published: '发布时间',
  remark: '备注',
} satisfies Record<keyof GradeRow, string>;

export function readGradePage(page: string): GradeTermTable[] {
  /** Some pages show a table in two frames. */
  const known = new Set<string>();
  return documentsIn(page).flatMap(($) =>
    $('table.grade-list')
      .toArray()
      .map((element) => {
        const table = $(element);
        const id = table.attr('data-term') ?? '';
        const name = table.children('caption').text().trim();
        const rankOf = (scope: string) => table.nextAll('.grade-rank').first().find(`[data-scope=${scope}]`).text().trim();
        const rows = rowsOf(gridOf($, table)).filter((row) => {
          const line = JSON.stringify([id, name, row]);
          return !known.has(line) && known.add(line);
        });
        return { id, name, classRank: rankOf('class'), majorRank: rankOf('major'), rows };
      }),
  );
}

/** The courses below the line that names the columns. */
function rowsOf(grid: Grid): GradeRow[] {
  const { code, name, score } = GRADE_COLUMNS;
  const heads = grid.map((row) => row.map((cell) => cell?.label));
  const head = heads.findIndex((labels) => labels.includes(name) && labels.includes(score));
  // Below a title over several columns the last one holds the result.
  const columnOf = (title: string) => heads[head]?.lastIndexOf(title) ?? -1;
  return grid.slice(head + 1).flatMap((row) => {
    const cellOf = (title: string) => row[columnOf(title)];
    const texts = Object.entries(GRADE_COLUMNS).map(([key, title]) => [key, cellOf(title)?.element.text().trim() ?? '']);
    const line = Object.fromEntries(texts) as unknown as GradeRow;
    // A title, a note or a sum fills several columns, or has no code.
    const isWide = [code, score].some((title) => cellOf(title) === cellOf(name));
    const isNote = isWide || (!line.code && NO_COURSE.test(line.name));
    // A long table may name its columns on each sheet.
    return !line.name || line.name === name || isNote ? [] : [line];
  });
}

/** Points on a scale of 5: 60 is the first that earns one. */
const pointsFor = (score: number) => (score < 60 ? 0 : Math.min(5, (score - 50) / 10));

/** What a school writes in place of a number. */
const WORDS: [written: RegExp, means: GradeScore][] = [
  [/^(?:$|暂?无|待|未(?![通及合]))/, { status: 'ongoing' }],
  [/^缓考/, { status: 'incomplete' }],
  [/^[缺旷]考/, { status: 'absent', passed: false, gradePoint: 0 }],
  [/^免/, { status: 'exempt', passed: true }],
  [/退[课选修]|^W$/, { status: 'withdrawn' }],
  [/^(?:不|未|作弊|违纪|禁考|取消|fail|(?:F|U|NP)(?:\(|$))/i, { passed: false }],
  [/^(?:优[秀良]?|良好?|中等?|及格|合格|已?通过|pass(?:ed)?|[A-D][+-]?|P|S)(?:\(|$)/i, { passed: true }],
];

/** "85.5", "８５分", "60（补考）" */
function numberIn(text: string): number | undefined {
  const [, figure] = /^(\d+(?:[.,]\d+)?) ?(?:学?分)?(?:\(.*\))?$/.exec(plain(text).trim()) ?? [];
  return figure ? Number(figure.replace(',', '.')) : undefined;
}

function readScore(raw: string): GradeScore {
  const value = numberIn(raw);
  if (value === undefined) {
    // A dash is no more than an empty cell.
    const text = plain(raw).trim().replace(/^[-/]+$/, '');
    // A word that tells neither success nor failure counts for nothing.
    const [, means] = WORDS.find(([written]) => written.test(text)) ?? [];
    return { ...means, ...(!means?.status && { grade: raw }), ...(text && { raw }) };
  }
  const passed = value >= 60;
  return { value, maximum: 100, raw, passed, gradePoint: pointsFor(value), ...(!passed && { status: 'failed' }) };
}

/** "5/38" */
function readRank(text: string): { rank: number; total: number } | undefined {
  const [rank, total] = text.split('/').map(Number);
  return rank > 0 && total >= rank ? { rank, total } : undefined;
}

const NATURES: Record<string, string> = { 正常考试: 'normal', 补考: 'makeup', 重修: 'repeat-course' };

function readExams(exams: string, total: string): GradeCourse['attempts'] {
  if (!exams) return undefined;
  const all = exams.split('；');
  // A make-up exam may go worse than the first. Where its result is capped, none shows the course's score: the last one counts.
  const counted = all.findLastIndex((exam) => exam.endsWith(` ${total}`));
  return all.map((exam, place) => {
    const [nature = '', score = ''] = exam.split(' ');
    return {
      id: String(place + 1),
      nature: { raw: nature, code: NATURES[nature] ?? 'other' },
      score: readScore(score),
      effective: place === (counted < 0 ? all.length - 1 : counted),
    };
  });
}

function readParts(parts: string, total: string): GradeCourse['detailSections'] {
  const [usual, exam] = parts.split('/');
  if (!usual || !exam) return undefined;
  const field = (key: string, label: string, raw: string, weight: number) => ({
    key,
    label,
    visible: true,
    value: { raw },
    secondaryValue: { raw: '', value: weight, kind: 'percentage' },
  });
  const fields = [
    field('usual', '平时成绩', usual, 30),
    field('exam', '期末考试', exam, 70),
    { key: 'total', label: '总评', visible: true, emphasis: true, value: { raw: total } },
  ];
  return [{ key: 'parts', title: '成绩明细', visible: true, fields }];
}

function rankingsOf({ classRank, majorRank }: Pick<GradeTermTable, 'classRank' | 'majorRank'>): GradeRanking[] {
  return Object.entries({ class: classRank, major: majorRank }).flatMap(([scope, text]) => {
    const place = readRank(text);
    return place ? [{ scope, ...place, basis: 'gpa', percentile: (place.rank / place.total) * 100 }] : [];
  });
}

const overallOf = ({ classRank, classCount, majorRank, majorCount }: NonNullable<GradeTables['rankings']>): GradeSummary => ({
  scope: 'cumulative',
  rankings: rankingsOf({ classRank: `${classRank}/${classCount}`, majorRank: `${majorRank}/${majorCount}` }),
});

/** What was read, in the form in which the app confirms it and sends it back. */
export function toGradeResult({ terms: all, rankings }: GradeTables, now: Date): GradeResult {
  // A term that has just begun stands there without a course.
  const terms = all.filter(({ rows }) => rows.length);
  const warnings: string[] = [];
  const courses = terms.flatMap(({ id, name, rows }) => {
    const term: GradeTerm = { id, name };
    return rows.map((row): GradeCourse => {
      const score = readScore(row.score);
      const [firstPublishedAt, updatedAt] = row.published.split('；').filter(Boolean);
      if (score.status === 'incomplete') warnings.push(`${name}：${row.name}尚无成绩（${row.score}）`);
      return {
        sourceId: `${id} ${row.code}`,
        courseCode: row.code || undefined,
        courseName: row.name,
        courseType: row.kind || undefined,
        credits: numberIn(row.credits),
        term,
        score,
        assessmentMethod: row.method ? { raw: row.method } : undefined,
        detailSections: readParts(row.parts, row.score),
        attempts: readExams(row.exams, row.score),
        ranking: readRank(row.rank),
        firstPublishedAt,
        updatedAt,
        remark: row.remark || undefined,
      };
    });
  });
  return {
    schemaVersion: '1.0',
    parsedAt: now.toISOString(),
    ...(terms.length === 1 && { term: { id: terms[0].id, name: terms[0].name } }),
    courses,
    summaries: [
      ...terms.map((one) => ({ scope: 'term', name: one.name, rankings: rankingsOf(one) })),
      ...(rankings ? [overallOf(rankings)] : []),
    ],
    warnings,
  };
}
