import { canSaveSchoolInfo, enrollmentYears, remainingChangesOf, schoolInfoChanges, schoolInfoOf } from './school-info';

const NONE = schoolInfoOf({ enrollment_year: 0 });
const NORDHAVEN = { school_id: 'a1', school_name: 'Nordhaven University', department: 'Law', enrollment_year: 2025 };
const { department, school_name } = NORDHAVEN;

test.each([
  ['nothing changed', NORDHAVEN, NORDHAVEN, undefined],
  ['a department without a school', { ...NONE, department }, NONE, undefined],
  ['a first school', { ...NONE, school_name: 'Typed' }, NONE, { school_id: '', school_name: 'Typed' }],
  ['another year', { ...NORDHAVEN, enrollment_year: 2024 }, NORDHAVEN, { enrollment_year: 2024 }],
  ['no department any more', { ...NORDHAVEN, department: '' }, NORDHAVEN, { department: '' }],
  ['a listed school of the same name', { ...NORDHAVEN, school_id: 'b2' }, NORDHAVEN, { school_id: 'b2', school_name }],
])('%s', (_, form, known, sent) => {
  expect(canSaveSchoolInfo(form, known) ? schoolInfoChanges(form, known) : undefined).toEqual(sent);
});

test.each([
  [undefined, 3],
  [0, 0],
  [-1, 0],
])('when the server says %s, %i changes remain', (told, remaining) => {
  expect(remainingChangesOf({ school_info_changes_remaining: told })).toBe(remaining);
});

test('the years go from this one back to 1990', () => {
  const years = enrollmentYears(new Date(2027, 0, 1));
  expect([years[0], years[1], years.at(-1)]).toEqual([2027, 2026, 1990]);
});
