import type { LanguageCode } from '@/i18n/languages';
import { loadTable } from '@/i18n/tables';
import { getWeekLabels } from './week-labels';

test.each<[LanguageCode, string, string]>([
  ['zh-CN', '第3周 (9月15日-21日)', '第5周 (9月29日-10月5日)'],
  ['en-US', 'Week 3 (Sep 15 - 21)', 'Week 5 (Sep 29 - Oct 5)'],
])('in %s a week reads %s, and across two months %s', async (language, third, fifth) => {
  const weeks = getWeekLabels({ startDate: '2025-09-03' }, 16, await loadTable(language), language);
  expect(weeks).toHaveLength(16);
  expect(weeks[2]).toEqual({ value: 3, label: third });
  expect(weeks[4].label).toBe(fifth);
});
