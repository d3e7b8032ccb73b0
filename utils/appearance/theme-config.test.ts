import { normalizeThemeConfig, pickThemeConfig } from './theme-config';

test.each([
  ['a table is neither renamed nor moved', { tableName: 'Mine now', startDate: '1999-01-01', timeNodes: [], showSun: false }, { showSun: false }],
  ['a value of another kind is left out', { showSat: 'no', itemTextSize: 40, tableBackgroundImage: 'file:///a', courseItemAlpha: 0.3 }, { courseItemAlpha: 0.3 }],
  ['the older form of the mode brings the newer one', { showOtherWeekCourse: false }, { showOtherWeekCourse: false, otherWeekCourseDisplayMode: 'hidden' }],
  ['the header takes the colour of the courses', { courseTextColor: 'ffffff' }, { courseTextColor: '#ffffff', headerTextColor: '#ffffff' }],
])('of a skin that a student sent in, %s', (_what, config, applied) => {
  expect(normalizeThemeConfig(pickThemeConfig(config))).toEqual(applied);
});
