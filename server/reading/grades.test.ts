import type { GradeScore } from '@/api/grades';
import { toGradeResult } from './grades';

const NOW = new Date('2026-10-27');
const row = { code: '', name: 'Algebra', kind: '', credits: '2', score: '', method: '', parts: '', exams: '', rank: '', published: '', remark: '' };

test.each<[score: string, means: GradeScore]>([
  ['85.5', { value: 85.5, passed: true }],
  ['４５分', { value: 45, passed: false }],
  ['60（补考）', { value: 60, passed: true }],
  ['良好', { passed: true }],
  ['不及格', { passed: false }],
  ['未通过', { passed: false }],
  ['F', { passed: false }],
  ['旷考', { status: 'absent', passed: false }],
  ['免考', { status: 'exempt', passed: true }],
  ['—', { status: 'ongoing' }],
  ['\u00a0', { status: 'ongoing' }],
  ['未公布', { status: 'ongoing' }],
  ['见备注', {}],
])('a school writes %j', (score, means) => {
  const { courses } = toGradeResult({ terms: [{ id: '', name: '', classRank: '', majorRank: '', rows: [{ ...row, score }] }] }, NOW);
  const { value, status, passed } = courses![0].score!;
  expect({ value, passed, ...(value === undefined && { status }) }).toEqual({ value: undefined, passed: undefined, ...means });
});

test('a course has the credits that stand there, none too', () => {
  const rows = ['0', '2.5学分', ''].map((credits) => ({ ...row, credits }));
  const { courses } = toGradeResult({ terms: [{ id: '', name: '', classRank: '', majorRank: '', rows }] }, NOW);
  expect(courses!.map(({ credits }) => credits)).toEqual([0, 2.5, undefined]);
});
