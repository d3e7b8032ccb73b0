import { chooseFirstDay, pickStart } from './table-details';
import { computeWeekForSpecificDate } from './weeks';

const fields = { tableName: '', semester: '', startDate: '2025-09-01', weekStartsOn: 1, maxWeek: 20 };
const MONDAY = 1;
const THURSDAY = 4;

test.each([0, 1, 2, 3, 4, 5, 6])('a term doesn’t shift by a week where weeks begin on day %i', (day) => {
  for (const form of [{ fields }, pickStart({ fields }, new Date(2025, 8, 1))]) {
    const chosen = chooseFirstDay(form, day);
    expect(computeWeekForSpecificDate('2025-09-03', chosen.fields)).toBe(1);
    expect(chooseFirstDay(chosen, MONDAY).fields).toEqual(fields);
  }
});

test('weeks can begin on the very day that was picked for the term', () => {
  const chosen = chooseFirstDay(pickStart({ fields }, new Date(2025, 9, 9)), THURSDAY);
  expect(chosen.fields.startDate).toBe('2025-10-09');
  expect(chooseFirstDay(chosen, MONDAY).fields.startDate).toBe('2025-10-09');
});
