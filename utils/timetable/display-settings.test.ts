import { normalizeUserSettings, pickDisplaySettings, resolveOtherWeekCourseDisplayMode } from './display-settings';

test.each([
  [undefined, 'unfinished'],
  [{ showOtherWeekCourse: true }, 'unfinished'],
  [{ showOtherWeekCourse: false }, 'hidden'],
  [{ otherWeekCourseDisplayMode: 'all', showOtherWeekCourse: false }, 'all'],
  [{ otherWeekCourseDisplayMode: 'sometimes' as 'all' }, 'unfinished'],
] as const)('%j shows other weeks as %s', (settings, mode) =>
  expect(resolveOtherWeekCourseDisplayMode(settings)).toBe(mode),
);

test('stored settings become drawable and keep what else they hold', () => {
  expect(
    normalizeUserSettings({ courseItemHeight: 120, showRoom: false, showTeacher: null, morningStudyStartTime: '', note: 'Hi' }),
  ).toEqual({
    otherWeekCourseDisplayMode: 'unfinished',
    showOtherWeekCourse: true,
    courseItemHeight: 100,
    showRoom: false,
    showTeacher: false,
    showCurrentTimeLine: true,
    showLunchBreak: false,
    showMorningStudy: false,
    showEveningStudy: false,
    morningStudyStartTime: '07:20',
    morningStudyEndTime: '07:50',
    note: 'Hi',
  });
});

test('a number that the server holds as a text counts as missing', () => {
  const stored = { courseItemHeight: '72', itemTextSize: '1.2', roomTextSize: null, courseItemAlpha: 0.5 } as never;
  const { courseItemHeight, itemTextSize = 1, roomTextSize = 1, courseItemAlpha } = normalizeUserSettings(stored);
  expect([courseItemHeight, itemTextSize, roomTextSize, courseItemAlpha]).toEqual([60, 1, 1, 0.5]);
});

test('so does a note or a colour that is no text', () => {
  const given = { note: { en: 'Hi' }, courseTextColor: 7, tableBackgroundColor: 'red; position: fixed', headerTextColor: '#fff' };
  const shared = normalizeUserSettings(given as never);
  expect([shared.note, shared.courseTextColor, shared.tableBackgroundColor, shared.headerTextColor]).toEqual([undefined, undefined, undefined, '#fff']);
});

test('a save holds the display keys alone', () => {
  const picked = pickDisplaySettings({ showSat: false, ...{ note: 'Hi' } });
  expect(Object.keys(picked)).toHaveLength(29);
  expect(JSON.stringify(picked)).toBe('{"showSat":false}');
});
