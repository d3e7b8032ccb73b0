import { enUS } from '@/i18n/en-US';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import { normalizeUserSettings } from '@/utils/timetable/display-settings';
import { createGrids } from './grid';

test.each([60, 57.3])('rows %d high are parted by a break only at midday', (courseItemHeight) => {
  const gridOf = createGrids({ timeSlots: DEFAULT_TIME_SLOTS, hasCourses: true, isDark: false, translations: enUS });
  const breaksOf = (showLunchBreak: boolean) =>
    gridOf(normalizeUserSettings({ courseItemHeight, showLunchBreak })).breaks.map(({ label, start }) => `${label} ${start}`);
  expect(breaksOf(false)).toEqual([]);
  expect(breaksOf(true)).toEqual(['Lunch 12:25']);
});
