import {
  computeActualCurrentWeek,
  computeDisplayCurrentWeek,
  computeWeekForSpecificDate,
  formatDate,
  getSemesterStartFromReferenceDate,
  getSemesterWeekStatus,
  getTableStart,
  getWeekDaysFromStartDate,
  getWeekStartDate,
  toDateText,
} from './weeks';

const day = (text: string) => new Date(`${text}T12:00:00`);

// A semester of 20 weeks whose first class is on Wednesday, 3 September 2025.
test.each`
  today           | shown | actual | status           | why
  ${'2025-08-18'} | ${-2} | ${1}   | ${'not_started'} | ${'two weeks before'}
  ${'2025-08-31'} | ${-1} | ${1}   | ${'not_started'} | ${'the day before: there is no week 0'}
  ${'2025-09-01'} | ${1}  | ${1}   | ${'normal'}      | ${'the Monday of the first week'}
  ${'2025-09-08'} | ${2}  | ${2}   | ${'normal'}      | ${'the next Monday'}
  ${'2026-01-18'} | ${20} | ${20}  | ${'normal'}      | ${'the last Sunday'}
  ${'2026-01-19'} | ${21} | ${20}  | ${'ended'}       | ${'the day after the end'}
`('$today is week $shown: $why', ({ today, shown, actual, status }) => {
  expect(computeDisplayCurrentWeek('2025-09-03', 1, day(today))).toBe(shown);
  expect(computeActualCurrentWeek('2025-09-03', 20, 1, day(today))).toBe(actual);
  expect(getSemesterWeekStatus('2025-09-03', 20, 1, day(today))).toBe(status);
});

test('summer time shifts no week', () => {
  expect(new Date(2026, 2, 30).getTimezoneOffset()).not.toBe(new Date(2026, 1, 23).getTimezoneOffset());
  expect(computeDisplayCurrentWeek('2026-02-23', 1, day('2026-03-30'))).toBe(6);
  expect(computeWeekForSpecificDate('2026-03-30', { startDate: '2026-02-23' })).toBe(6);
  expect(toDateText(getWeekStartDate(6, new Date(2026, 1, 23)))).toBe('2026-03-30');
});

test('a table without a readable start date is in its first week', () => {
  expect([undefined, '', 'soon'].map((start) => computeDisplayCurrentWeek(start))).toEqual([1, 1, 1]);
  expect(getSemesterWeekStatus('')).toBe('not_started');
  expect(toDateText(getTableStart({ startDate: '' }, day('2025-09-03')))).toBe('2025-09-01');
});

test('weeks may start on Sunday', () => {
  expect(toDateText(getSemesterStartFromReferenceDate(day('2025-09-03'), 0))).toBe('2025-08-31');
  expect(computeDisplayCurrentWeek('2025-09-03', 0, day('2025-09-07'))).toBe(2);
});

test('the days of a week run on over the end of a month', () => {
  const days = getWeekDaysFromStartDate(new Date(2025, 10, 30));
  expect(days.map(({ date }) => date)).toEqual(['30', '1', '2', '3', '4', '5', '6']);
  expect(days.map(({ weekDay1To7 }) => weekDay1To7)).toEqual([7, 1, 2, 3, 4, 5, 6]);
});

test.each([
  ['2025-09-01T23:30:00Z', '2025-09-01'],
  ['2025-02-30', '2025-03-02'],
  ['tomorrow', ''],
  [undefined, ''],
  [new Date(2025, 8, 1), '2025-09-01'],
])('%s is the day %s in every time zone', (value, text) => expect(formatDate(value)).toBe(text));
