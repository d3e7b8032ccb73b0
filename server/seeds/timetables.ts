import type { TimeNode, WeekType } from '@/api/schedule';
import { buildCurrentTimeNodes, openPeriodTimes } from '@/utils/editing/period-times';
import { PARSED_SCHEDULE_SOFT_COLORS } from '@/utils/timetable/defaults';
import { addTable } from '../api/tables';
import { LONG_PERIODS, USUAL_DAY } from '../api/time-nodes';
import { newId, type Account, type Data, type StoredRule } from '../store';
import { dayOfTerm, termAround, THIS_WEEK } from '../term';
import type { Seeding } from './index';

export function seedTimetables({ data, today, people: { lin, emil, claire }, bench }: Seeding) {
  seedLin(data, lin, today);
  seedTable(data, emil, { tableName: 'My Schedule', semester: 'Autumn term', today }, []);
  seedClaire(data, claire, today);

  // One usual and one heavy term, always the same.
  if (!bench) return;
  const term = { maxWeek: 20, today };
  seedTable(data, bench, { ...term, tableName: '30 rules' }, spread(12, 30));
  seedTable(data, bench, { ...term, tableName: '120 rules' }, spread(40, 120));
}

interface SeedCourse {
  courseName: string;
  teacher?: string;
  credit?: number;
  note?: string;
  meetings: Omit<StoredRule, '_id' | 'tableId' | 'courseId'>[];
}

interface SeedTable {
  tableName: string;
  today: Date;
  semester?: string;
  startDate?: string;
  maxWeek?: number;
  timeNodes?: TimeNode[];
}

/** A meeting in all weeks, unless `more` says otherwise. */
export const on = (day: number, startNode: number, step: number, room: string, more: Partial<StoredRule> = {}) => ({
  day,
  startNode,
  step,
  room,
  teacher: '',
  startWeek: 1,
  endWeek: 16,
  type: 0 as WeekType,
  ownTime: false,
  startTime: null,
  endTime: null,
  ...more,
});

export const ODD = { type: 1 as const };
export const EVEN = { type: 2 as const };

/** Adds a timetable of made-up courses and answers with its id. */
export function seedTable(data: Data, account: Account, seed: SeedTable, courses: SeedCourse[]) {
  const { today, timeNodes, ...fields } = seed;
  const { _id: tableId } = addTable(data, account, {
    ...termAround(today),
    weekStartsOn: 1,
    isDefault: false,
    ...fields,
  });
  if (timeNodes) data.configs[tableId] = { timeNodes };
  courses.forEach(({ meetings, ...fields }, place) => {
    const color = PARSED_SCHEDULE_SOFT_COLORS[place % PARSED_SCHEDULE_SOFT_COLORS.length];
    const course = { teacher: '', credit: 0, note: '', color, ...fields, _id: newId(), tableId };
    data.courses.push(course);
    data.rules.push(...meetings.map((meeting) => ({ ...meeting, _id: newId(), tableId, courseId: course._id })));
  });
  return tableId;
}

function seedLin(data: Data, lin: Account, today: Date) {
  const tableId = seedTable(data, lin, { tableName: '我的课表', today, timeNodes: USUAL_DAY }, [
    { courseName: '高等数学', teacher: '陈静', credit: 5, meetings: [on(1, 1, 2, '教一 204'), on(3, 3, 2, '教一 204')] },
    {
      courseName: '程序设计基础',
      teacher: '周明远',
      credit: 4,
      note: '实验课请自带笔记本电脑',
      meetings: [
        on(1, 3, 2, '信息楼 108'),
        on(4, 5, 3, '机房 B302', { ...EVEN, teacher: '何雨' }),
        on(6, 9, 2, '信息楼 201', { ...ODD, ownTime: true, startTime: '18:30', endTime: '20:00' }),
      ],
    },
    { courseName: '大学英语', teacher: '李文博', credit: 3, meetings: [on(2, 1, 2, '外语楼 315'), on(4, 3, 2, '语音室 2', ODD)] },
    { courseName: '线性代数', teacher: '王蕾', credit: 3, meetings: [on(2, 3, 2, '教二 101'), on(5, 1, 2, '教二 101', ODD)] },
    { courseName: '大学物理', teacher: '刘建国', credit: 4, meetings: [on(3, 1, 2, '理科楼 A201'), on(5, 3, 2, '理科楼 A201')] },
    { courseName: '物理实验', teacher: '赵敏', credit: 1, meetings: [on(5, 5, 3, '实验楼 406', { ...EVEN, startWeek: 4 })] },
    { courseName: '中国近现代史', teacher: '孙丽', credit: 2, meetings: [on(1, 5, 2, '教三 报告厅')] },
    { courseName: '羽毛球', teacher: '何勇', credit: 1, meetings: [on(2, 5, 2, '体育馆')] },
    // These two meet at the same time in the weeks around today.
    { courseName: '心理健康', teacher: '高晴', credit: 1, meetings: [on(3, 5, 2, '教一 302', { endWeek: 12 })] },
    { courseName: '创业讲座', teacher: '', meetings: [on(3, 6, 2, '图书馆 报告厅', { startWeek: 8, endWeek: 11 })] },
    { courseName: '音乐鉴赏', teacher: '许岚', credit: 2, meetings: [on(4, 9, 2, '艺术楼 201', { startWeek: 3, endWeek: 14 })] },
    { courseName: '摄影基础', teacher: '唐一帆', credit: 1, meetings: [on(6, 3, 2, '艺术楼 暗房', { startWeek: 5, endWeek: 13 })] },
    {
      courseName: '合唱排练',
      meetings: [on(2, 9, 1, '大学生活动中心', { ownTime: true, startTime: '18:10', endTime: '19:30' })],
    },
  ]);
  Object.assign(data.configs[tableId], {
    showLunchBreak: true,
    showEveningStudy: true,
    showTableNote: true,
    courseTextColor: '#303133',
    note: '第 17、18 周为考试周',
  });

  /** The class that meets on a day at a period goes to another day, period and room of the same week. */
  const move = (week: number, [day, startNode]: number[], [toDay, toNode]: number[], room: string) => {
    const source = data.rules.find((one) => one.tableId === tableId && one.day === day && one.startNode === startNode)!;
    data.adjustments.push({
      ...on(toDay, toNode, 2, room),
      _id: newId(),
      tableId,
      sourceScheduleId: source._id,
      originalDate: dayOfTerm(today, week, day),
      targetDate: dayOfTerm(today, week, toDay),
    });
  };
  move(THIS_WEEK, [3, 3], [4, 7], '教一 301');
  move(THIS_WEEK + 2, [1, 5], [7, 5], '教三 105');

  // It begins a week later, so that one table's odd weeks are the other one's even weeks.
  const day = openPeriodTimes({ classDuration: 45, morningStartTime: '08:30', afternoonStartTime: '13:30' }, '');
  const minor = { tableName: '辅修经济学', startDate: dayOfTerm(today, 2, 1), today, timeNodes: buildCurrentTimeNodes(day) };
  const minorId = seedTable(data, lin, minor, [
    { courseName: '微观经济学', teacher: '方宁', credit: 3, meetings: [on(6, 1, 4, '经管楼 210')] },
    { courseName: '统计学', teacher: '秦朗', credit: 3, meetings: [on(7, 5, 3, '经管楼 118', ODD)] },
    { courseName: '会计入门', teacher: '罗琳', credit: 2, meetings: [on(7, 5, 3, '经管楼 120', EVEN)] },
  ]);
  Object.assign(data.configs[minorId], { gradientPreset: 'sky-ocean', courseItemBorderRadius: 14, courseTextColor: '#303133' });
}

function seedClaire(data: Data, claire: Account, today: Date) {
  seedTable(data, claire, { tableName: 'Licence 2', semester: 'Semestre 1', today, timeNodes: LONG_PERIODS, maxWeek: 16 }, [
    { courseName: 'Droit constitutionnel', teacher: 'Mme Lefèvre', meetings: [on(1, 1, 2, 'Amphi Curie'), on(4, 1, 2, 'Amphi Curie')] },
    { courseName: 'Histoire économique', teacher: 'M. Garnier', meetings: [on(2, 3, 2, 'Salle 214')] },
    { courseName: 'Anglais juridique', teacher: 'Ms Whitfield', meetings: [on(3, 1, 1, 'Labo de langues'), on(5, 3, 1, 'Salle 108', ODD)] },
    { courseName: 'Statistiques appliquées', teacher: 'M. Nguyen', meetings: [on(2, 5, 2, 'Salle info 3'), on(5, 1, 2, 'Salle info 3', EVEN)] },
    { courseName: 'Sociologie des organisations', teacher: 'Mme Bouchard', meetings: [on(4, 5, 3, 'Amphi Pascal')] },
    {
      courseName: 'Introduction aux méthodes quantitatives en sciences sociales',
      teacher: 'Mme Lefèvre',
      meetings: [on(1, 5, 2, 'Bâtiment des sciences humaines, grand amphithéâtre, 2ᵉ étage')],
    },
    { courseName: 'Escalade', meetings: [on(3, 7, 2, 'Gymnase universitaire')] },
  ]);
}

/** Rules over the whole grid, some of them overlapping, without chance. */
export function spread(courses: number, rules: number): SeedCourse[] {
  const types: WeekType[] = [0, 0, 1, 2];
  const meetings = Array.from({ length: rules }, (_, at) =>
    on((at % 7) + 1, ((at * 3) % 10) + 1, 1 + (at % 2), `教${(at % 5) + 1}-${100 + at}`, {
      startWeek: 1 + (at % 4),
      endWeek: 20 - (at % 5),
      type: types[at % types.length],
    }),
  );
  return Array.from({ length: courses }, (_, at) => ({
    courseName: `课程 ${at + 1}`,
    teacher: `教师 ${at + 1}`,
    meetings: meetings.filter((_meeting, place) => place % courses === at),
  }));
}
