import { normalizeUserSettings, type DisplaySettings } from '@/utils/timetable/display-settings';
import { getTimetableColors } from './look';

const LIGHT = '#f2f2f7';
const DARK = '#303133';

test.each<[string, Partial<DisplaySettings>, isDark: boolean, text: string, veil: 'light' | 'dark' | 'none']>([
  ['the usual background', {}, false, DARK, 'none'],
  ['the usual background at night', {}, true, LIGHT, 'none'],
  ['a black table', { tableBackgroundType: 'color', tableBackgroundColor: '#000' }, false, LIGHT, 'none'],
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
