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

test('beside a partner whose term begins later, both say their week', async () => {
  const labels = async (language: LanguageCode) =>
    getWeekLabels({ startDate: '2025-09-01' }, 16, await loadTable(language), language, { startDate: '2025-09-15' }).map(
      ({ label }) => label.replaceAll('\u00a0', ' '),
    );
  const [, second, third] = await labels('zh-CN');
  expect([second, third]).toEqual(['我的第2周 (9月8日-14日)', '我的第3周 / TA的第1周 (9月15日-21日)']);
  expect((await labels('en-US'))[2]).toBe('Mine Week 3 / Theirs Week 1 (Sep 15 - 21)');
});
