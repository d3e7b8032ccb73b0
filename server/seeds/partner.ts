import { partners } from '../api/partner';
import { tablesOf } from '../api/tables';
import { WINTER_DAY } from '../api/time-nodes';
import { dayOfTerm } from '../term';
import type { Seeding } from './index';
import { EVEN, ODD, on, seedTable, spread } from './timetables';

/** Lin and Su study at different schools: other lesson times, another first week, another first day of the week. */
export function seedPartner({ data, today, people: { lin, su, jiang }, bench }: Seeding) {
  // Lin's odd weeks are her even ones.
  const term = { startDate: dayOfTerm(today, 2, 1), weekStartsOn: 0, maxWeek: 18, today };
  // An older file may know her table already.
  if (tablesOf(data, su).length === 0) seedTable(data, su, { ...term, tableName: '苏念的课表', timeNodes: WINTER_DAY }, [
    { courseName: '普通心理学', teacher: '沈亦', credit: 4, meetings: [on(1, 1, 2, '心理楼 302'), on(3, 5, 3, '心理楼 105')] },
    { courseName: '大学英语', teacher: '顾佳', credit: 3, meetings: [on(5, 1, 2, '综合楼 210')] },
    { courseName: '教育史', teacher: '宋文', credit: 2, meetings: [on(2, 3, 2, '文科楼 118')] },
    { courseName: '实验设计', teacher: '林可', credit: 2, meetings: [on(4, 3, 2, '机房 4', EVEN), on(3, 1, 2, '机房 4', ODD)] },
    { courseName: '中国近现代史', teacher: '朱丹', credit: 2, meetings: [on(1, 6, 2, '综合楼 报告厅')] },
    { courseName: '合唱团', meetings: [on(4, 9, 2, '音乐厅')] },
  ]);
  partners(data).links.push({
    accountIds: [lin._id, su._id],
    config: {
      scheduleName: '我们的一周',
      itemTextSize: 1.1,
      courseItemAlpha: 0.7,
      courseItemBorderRadius: 8,
      courseTextColor: '#303133',
    },
  });

  // Both sides of the measured pair are as full as a usual term.
  if (!bench) return;
  seedTable(data, jiang, { tableName: '30 rules', maxWeek: 20, today }, spread(12, 30));
  partners(data).links.push({ accountIds: [bench._id, jiang._id], config: {} });
}
