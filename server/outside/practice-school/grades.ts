import { termAround } from '../../term';

/** A line of the school's grade page; all texts as they stand there. */
export interface GradeRow {
  code: string;
  name: string;
  kind: string;
  credits: string;
  /** Empty until there is a result. */
  score: string;
  method: string;
  /** Homework, which counts 30 %, and the exam, which counts 70 %. */
  parts: string;
  /** Every exam, when there was more than one: "正常考试 52；补考 71" */
  exams: string;
  rank: string;
  /** When the score was published and, after a change, when that was: "2026-01-16；2026-03-05" */
  published: string;
  remark: string;
}

export interface GradeTermTable {
  /** "2025-2026-1" */
  id: string;
  name: string;
  classRank: string;
  majorRank: string;
  rows: GradeRow[];
}

type Line = [name: string, kind: string, credits: number, score: string, more?: Partial<GradeRow>];

interface TermGrades {
  prefix: string;
  ranks: [inClass: string, inMajor: string];
  lines: Line[];
}

/** The practice student's six terms: five that are over, and the running one with the courses that ended early. */
const TERMS: TermGrades[] = [
  {
    prefix: 'A1',
    ranks: ['18/38', '70/152'],
    lines: [
      ['程序设计基础', '专业必修', 4, '86'],
      ['高等数学（上）', '公共必修', 5, '78'],
      ['大学英语（一）', '公共必修', 3, '85'],
      ['线性代数', '公共必修', 3, '81'],
      ['思想道德与法治', '公共必修', 2.5, '84'],
      ['羽毛球', '体育', 1, '优秀', { method: '考查' }],
      ['军事理论', '公共必修', 2, '免修', { method: '', remark: '服役经历，凭退役证明免修' }],
    ],
  },
  {
    prefix: 'A2',
    ranks: ['12/38', '51/152'],
    lines: [
      ['数据结构', '专业必修', 4, '90', { parts: '94/88', rank: '11/152' }],
      ['高等数学（下）', '公共必修', 5, '82'],
      ['大学物理（上）', '公共必修', 4, '71', { parts: '88/64', exams: '正常考试 52；补考 71', rank: '103/152' }],
      ['大学英语（二）', '公共必修', 3, '88'],
      ['音乐鉴赏', '公共选修', 2, '95', { method: '考查' }],
      ['中国近现代史纲要', '公共必修', 2.5, '89'],
      ['游泳', '体育', 1, '良好', { method: '考查' }],
    ],
  },
  {
    prefix: 'B1',
    ranks: ['9/38', '36/152'],
    lines: [
      ['计算机组成原理', '专业必修', 4, '88', { parts: '92/86' }],
      ['离散数学', '专业必修', 3.5, '91'],
      ['大学物理（下）', '公共必修', 4, '80'],
      ['面向对象程序设计', '专业必修', 3, '92', { method: '课程设计' }],
      ['学术英语阅读', '公共必修', 2, '84'],
      ['电影中的科学', '公共选修', 1.5, '已退课'],
      ['物理实验', '公共必修', 1, '合格', { method: '考查' }],
    ],
  },
  {
    prefix: 'B2',
    ranks: ['14/38', '58/152'],
    lines: [
      ['算法设计与分析', '专业必修', 3.5, '89'],
      ['数字逻辑', '专业必修', 3, '83', { parts: '90/80' }],
      ['计算方法', '专业选修', 2, '85'],
      ['Linux 系统管理', '专业选修', 2, '93', { method: '上机考试' }],
      ['经济学导论', '公共选修', 2, '缺考', { remark: '因病缺考，可申请下学期重修' }],
      ['马克思主义基本原理', '公共必修', 3, '90'],
      ['太极拳', '体育', 1, '优秀', { method: '考查' }],
    ],
  },
  {
    prefix: 'C1',
    ranks: ['7/38', '24/152'],
    lines: [
      ['操作系统', '专业必修', 4, '92', { parts: '95/91', rank: '14/152' }],
      ['数据库系统', '专业必修', 3, '94', { rank: '6/152' }],
      ['计算机网络', '专业必修', 3.5, '88'],
      ['概率论与数理统计', '公共必修', 3, '82'],
      ['编译原理', '专业必修', 3, '86', { parts: '91/84' }],
      ['技术写作', '公共选修', 1, '87', { method: '论文' }],
      ['篮球', '体育', 1, '良好', { method: '考查' }],
    ],
  },
  {
    prefix: 'C2',
    ranks: ['5/38', '19/152'],
    lines: [
      ['软件工程', '专业必修', 3, '93', { method: '课程设计', parts: '95/92' }],
      ['信息安全导论', '专业选修', 2, '89'],
      ['设计思维', '公共选修', 1.5, '90', { method: '考查' }],
      ['学术英语写作', '公共选修', 2, ''],
      ['人工智能基础', '专业必修', 3.5, ''],
      ['计算机图形学', '专业选修', 3, ''],
      ['摄影基础', '公共选修', 1, '缓考'],
    ],
  },
];

/** The running term and the five before it, the newest first, as the school lists them. */
export function gradesAround(today: Date): GradeTermTable[] {
  const [year] = termAround(today).schoolYear.split('-').map(Number);
  const isFirst = termAround(today).semester.includes('第一');
  return TERMS.map(({ prefix, ranks: [classRank, majorRank], lines }, place) => {
    const before = TERMS.length - 1 - place;
    const count = year * 2 + (isFirst ? 0 : 1) - before;
    const first = Math.floor(count / 2);
    const isFirstTerm = count % 2 === 0;
    const end = `${first + 1}-${isFirstTerm ? '01-16' : '07-08'}`;
    return {
      id: `${first}-${first + 1}-${isFirstTerm ? 1 : 2}`,
      name: `${first}-${first + 1}学年第${isFirstTerm ? '一' : '二'}学期`,
      classRank,
      majorRank,
      rows: lines.map(([name, kind, credits, score, more], line) => ({
        code: `${prefix}${String((line + 1) * 11).padStart(3, '0')}`,
        name,
        kind,
        credits: String(credits),
        score,
        method: '考试',
        parts: '',
        exams: '',
        rank: '',
        published: before && score ? (more?.exams ? `${end}；${first + 1}-${isFirstTerm ? '03-05' : '09-02'}` : end) : '',
        remark: '',
        ...more,
      })),
    };
  }).reverse();
}
