import { isValidClockTime, lookOf } from './table-settings';

test.each([
  ['a course text colour alone', { courseTextColor: '#112233' }, { headerTextColor: '#112233' }],
  ['sizes out of range', { roomTextSize: 3, teacherTextSize: 0.1, courseItemHeight: 30 }, { roomTextSize: 2, teacherTextSize: 0.5, courseItemHeight: 40 }],
  ['the older form of the other weeks', { showOtherWeekCourse: false }, { otherWeekCourseDisplayMode: 'hidden' }],
  ['nothing at all', {}, { courseItemAlpha: 0.8, gradientPreset: 'default', note: '', showTableNote: true }],
])('a table that has stored %s', (_, stored, look) => {
  expect(lookOf(stored)).toMatchObject(look);
  // The server keeps the video it holds.
  expect(lookOf(stored)).not.toHaveProperty('tableBackgroundVideo');
});

test.each([['07:20', true], [' 7:05 ', true], ['7:5', false], ['24:00', false], ['', false]])('clock time %j: %s', (text, isValid) =>
  expect(isValidClockTime(text)).toBe(isValid),
);
