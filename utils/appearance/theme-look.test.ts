import type { ThemeItem } from '@/api/themes';
import { lookOf } from './table-settings';
import { getPreviewColors, getPreviewGradient, searchThemes } from './theme-look';
import { buildThemeSubmission } from './theme-submission';

test.each([
  ['mint', '#e8f5e9'],
  ['deep-blue', '#3793FF'],
  ['default', '#ffffff'],
  ['unheard-of', '#ffffff'],
])('a skin with the gradient %s is previewed from %s', (preset, top) => expect(getPreviewGradient(preset)[0]).toBe(top));

test.each([
  [{ courseTextColor: 'ffffff', courseItemAlpha: 1 }, '#ffffff', 'rgba(255, 255, 255, 0.92)'],
  [{ courseTextColor: 'fff', courseItemAlpha: 0.05 }, '#1f2937', 'rgba(31, 41, 55, 0.2)'],
  [{ headerTextColor: '#112233' }, '#112233', 'rgba(31, 41, 55, 0.8)'],
])('a preview of %j has days in %s and classes in %s', (config, header, block) =>
  expect(getPreviewColors(config)).toMatchObject({ header, block }),
);

test('names are found in every language, tags in the student’s own', () => {
  const skin = { _id: '1', name: '薄荷', name_i18n: { 'en-US': 'Cool Mint' }, tags_i18n: { 'zh-CN': ['浅色'], 'fr-FR': ['Clair'] }, config: {} };
  const finds = (text: string) => searchThemes([skin as ThemeItem], text, 'fr-FR').length === 1;
  expect(['mint', ' mint', 'clair', '  ', '浅色', ' 薄'].map(finds)).toEqual([true, true, true, true, false, false]);
});

test('a photo that the look doesn’t show isn’t published with it', () => {
  const photo = 'https://x.org/me.jpg';
  const look = lookOf({ tableBackgroundImage: photo, tableBackgroundType: 'color' });
  const texts = { name: ' Mine ', description: '', tags: 'a, ,b，c,' };
  const { config, ...rest } = buildThemeSubmission(texts, look);
  expect(rest).toEqual({ name: 'Mine', description: '', previewImages: [], tags: ['a', 'b，c'] });
  expect(config.tableBackgroundImage).toBe('');
  expect(Object.keys(config)).toHaveLength(28);
  expect(buildThemeSubmission(texts, { ...look, tableBackgroundType: 'image' }).previewImages).toEqual([photo]);
});
