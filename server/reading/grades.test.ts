import type { GradeScore } from '@/api/grades';
import { GRADE_COLUMNS, readGradePage, toGradeResult } from './grades';

const row = { code: '', name: 'Algebra', kind: '', credits: '2', score: '', method: '', parts: '', exams: '', rank: '', published: '', remark: '' };
const read = (...lines: object[]) =>
  toGradeResult({ terms: [{ id: '', name: '', classRank: '', majorRank: '', rows: lines.map((line) => ({ ...row, ...line })) }] }, new Date()).courses!;

test.each<[score: string, means: GradeScore]>([
  ['85.5', { value: 85.5, passed: true }],
  ['４５分', { value: 45, passed: false }],
  ['60（补考）', { value: 60, passed: true }],
  ['良好', { passed: true }],
  ['不及格', { passed: false }],
  ['优良', { passed: true }],
  ['未通过', { passed: false }],
  ['未及格', { passed: false }],
  ['F（旷考）', { passed: false }],
  ['旷考', { status: 'absent', passed: false }],
  ['免考', { status: 'exempt', passed: true }],
  ['—', { status: 'ongoing' }],
  ['\u00a0', { status: 'ongoing' }],
  ['未公布', { status: 'ongoing' }],
  ['见备注', {}],
])('a school writes %j', (score, means) => {
  const { value, status, passed } = read({ score })[0].score!;
  expect({ value, passed, ...(value === undefined && { status }) }).toEqual({ value: undefined, passed: undefined, ...means });
});

test('a course has the credits that stand there, none too', () => {
  expect(read({ credits: '0' }, { credits: '2.5学分' }, { credits: '' }).map((one) => one.credits)).toEqual([0, 2.5, undefined]);
});

test.each<[score: string, exams: string, counts: number]>([
  ['71', '正常考试 52；补考 71', 1],
  ['52', '正常考试 52；补考 45', 0],
  ['60', '正常考试 52；补考 71', 1],
])('the exam that counts for %s in %s', (score, exams, counts) => {
  expect(read({ score, exams })[0].attempts!.map(({ effective }) => effective)).toEqual([counts === 0, counts === 1]);
});

const { code, name, kind, credits, score } = GRADE_COLUMNS;
const HEAD = `<tr><th>${code}</th><th>${name}</th><th>${kind}</th><th>${credits}</th><th>${score}</th></tr>`;
const LINES = '<tr><td>A1</td><td>Algebra</td><td rowspan="2">Core</td><td>4</td><td>81</td></tr><tr><td>P1</td><td>说明文写作</td><td>3</td><td>45</td></tr>';
const table = (lines: string) => `<table class="grade-list" data-term="2025-2026-1">${lines}</table>`;

test.each<[what: string, page: string]>([
  ['merged cells', table(HEAD + LINES)],
  ['a title above, sums and a note below', table(`<tr><th colspan="5">Mei</th></tr>${HEAD}${LINES}<tr><td colspan="3">合计</td><td>7</td><td>65.6</td></tr><tr><td colspan="5">Hello</td></tr>`)],
  ['the head again on each sheet', table(HEAD + LINES + HEAD)],
  ['two frames with the same', `<frameset></frameset><!-- IFRAME 0: -->${table(HEAD + LINES)}<!-- IFRAME 1: -->${table(HEAD + LINES)}`],
])('a page of grades with %s', (_, page) => {
  const rows = readGradePage(page).flatMap((term) => term.rows);
  expect(rows.map((line) => [line.name, line.kind, line.credits, line.score])).toEqual([
    ['Algebra', 'Core', '4', '81'],
    ['说明文写作', 'Core', '3', '45'],
  ]);
});
