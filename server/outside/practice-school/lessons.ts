import type { WeekType } from '@/api/schedule';
import type { Meeting } from '../../reading/timetable';

const lesson = (
  courseName: string,
  teacher: string,
  room: string,
  [day, startNode, step]: [number, number, number],
  [startWeek, endWeek]: [number, number] = [1, 16],
  type: WeekType = 0,
): Meeting => ({ courseName, teacher, room, day, startNode, step, startWeek, endWeek, type });

/** The practice student's term. */
export const LESSONS: Meeting[] = [
  lesson('操作系统', '沈一鸣', '信息楼 305', [1, 1, 2]),
  lesson('操作系统', '沈一鸣', '机房 C204', [3, 5, 2], [2, 16], 2),
  lesson('概率论与数理统计', '葛敏', '教二 208', [1, 3, 2]),
  lesson('概率论与数理统计', '葛敏', '教二 208', [4, 1, 2], [1, 15], 1),
  lesson('数据库原理', '邵文', '信息楼 112', [2, 1, 2], [1, 12]),
  lesson('计算机网络', '傅清', '信息楼 201', [2, 5, 3]),
  lesson('学术英语写作', 'Alice Moore', '外语楼 406', [3, 3, 2]),
  lesson('离散数学', '洪波', '教一 110', [4, 3, 2], [1, 8]),
  lesson('软件工程', '邱然', '信息楼 305', [5, 1, 2]),
  lesson('篮球', '石磊', '体育馆', [5, 7, 2]),
  lesson('电影中的科学', '罗西', '教三 阶梯教室', [7, 9, 2], [3, 10]),
];

/** A course without a fixed time, as most schools have one. */
export const WITHOUT_TIME = '社会实践';

/** What the university's student service knows beside the grades. */
export const RANKINGS = { majorRank: 31, majorCount: 152, classRank: 8, classCount: 38 };
export const STUDIES = { major: '计算机科学与技术', grade: '2025', credits: 28 };
