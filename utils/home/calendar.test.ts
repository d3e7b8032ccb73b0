import { toDateText } from '@/utils/timetable/weeks';
import { getMonthCells, getWeekCells, moveByMonths, weeksBetween } from './calendar';

test.each([
  ['2021-02', 28, '2021-02-01', '2021-02-28'],
  ['2026-10', 35, '2026-09-28', '2026-11-01'],
  ['2026-03', 42, '2026-02-23', '2026-04-05'],
])('%s is shown in whole weeks', (month, days, first, last) => {
  const cells = getMonthCells(new Date(`${month}-15T12:00`));
  expect([cells.length, cells[0].key, cells.at(-1)!.key]).toEqual([days, first, last]);
  expect(cells.filter((cell) => cell.isCurrentMonth).every(({ key }) => key.startsWith(month))).toBe(true);
});

test('a week begins on Monday, also the one in which clocks change', () => {
  const cells = getWeekCells(new Date(2026, 2, 29));
  expect([cells[0].key, cells[6].key]).toEqual(['2026-03-23', '2026-03-29']);
  expect(weeksBetween(new Date(2026, 2, 29), new Date(2026, 2, 30))).toBe(1);
});

test.each([
  ['2026-01-31', 1, '2026-02-28'],
  ['2024-03-31', -1, '2024-02-29'],
  ['2026-05-15', 1, '2026-06-15'],
  ['2026-01-05', -1, '2025-12-05'],
])('%s moved by %i months', (from, months, to) =>
  expect(toDateText(moveByMonths(new Date(`${from}T00:00`), months))).toBe(to),
);
