import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS, normalizeUserSettings, type DisplaySettings } from '@/utils/timetable/display-settings';
import { createCardLook, getTimetableColors } from './look';

const LIGHT = '#f2f2f7';
const DARK = '#303133';

test.each<[string, Partial<DisplaySettings>, isDark: boolean, text: string, veil: 'light' | 'dark' | 'none']>([
  ['the usual background', {}, false, DARK, 'none'],
  ['the usual background at night', {}, true, LIGHT, 'none'],
  ['a black table', { tableBackgroundType: 'color', tableBackgroundColor: '#000' }, false, LIGHT, 'none'],
  ['a black table told as rgb()', { tableBackgroundType: 'color', tableBackgroundColor: 'rgb(0, 0, 0)' }, false, LIGHT, 'none'],
  ['a white table at night', { tableBackgroundType: 'color' }, true, DARK, 'none'],
  ['a dark gradient', { gradientPreset: 'purple-dream' }, false, LIGHT, 'none'],
  ['a gradient of middle tones', { gradientPreset: 'crimson-sunset' }, false, DARK, 'light'],
  ['a picture', { tableBackgroundType: 'image' }, false, DARK, 'light'],
  ['a picture at night', { tableBackgroundType: 'image' }, true, LIGHT, 'dark'],
  ['a picture under a chosen colour', { tableBackgroundType: 'image', headerTextColor: '#ffff00' }, false, '#ffff00', 'dark'],
])('the header stays legible on %s', (_, settings, isDark, text, veil) => {
  const colors = getTimetableColors(normalizeUserSettings({ headerTextColor: DARK, ...settings }), true, isDark);
  expect(colors.header.primary).toBe(text);
  expect(colors.veil?.startsWith('rgba(255') ? 'light' : colors.veil ? 'dark' : 'none').toBe(veil);
});

test.each<[string, Partial<DisplaySettings>, isDark: boolean, white: string, black: string]>([
  ['by day', {}, false, '#673AB7 #000000', '#1677FF'],
  ['at night, which shines through', {}, true, '#FA5151 #1677FF #673AB7 #000000', ''],
  ['without anything shining through', { courseItemAlpha: 1 }, false, '#673AB7 #000000', '#FA5151 #1677FF'],
  ['in a colour that the student chose', { courseTextColor: '#1c1c1e' }, false, '', ''],
])('cards have a white or black text where the usual one is hard to read: %s', (_, settings, isDark, white, black) => {
  const look = normalizeUserSettings({ ...DEFAULT_SCHEDULE_DISPLAY_SETTINGS, ...settings });
  const { fillOf } = createCardLook(look, getTimetableColors(look, true, isDark));
  const colors = ['#FA5151', '#FFC300', '#95EC69', '#1677FF', '#673AB7', '#000000'];
  const withText = (text: string) => colors.filter((color) => fillOf(color, false).text.color === text).join(' ');
  expect([withText('#ffffff'), withText('#000000')]).toEqual([white, black]);
});

test('a text size of 0 leaves the lines of a card their height', () => {
  const look = normalizeUserSettings({ itemTextSize: 0, roomTextSize: 0, teacherTextSize: 0 });
  const { lineHeights } = createCardLook(look, getTimetableColors(look, true, false));
  expect(lineHeights).toMatchObject({ nameLineHeight: 15, roomLineHeight: 11, teacherLineHeight: 11 });
});
