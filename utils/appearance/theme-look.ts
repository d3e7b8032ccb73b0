import type { ThemeConfig, ThemeItem } from '@/api/themes';
import { translate } from '@/i18n/lookup';
import { collectRemoteTextForSearch, resolveRemoteArray, resolveRemoteText } from '@/i18n/remote-text';
import { getGradientColors } from '@/utils/timetable/defaults';
import { applyAlphaToColor } from '@/utils/timetable/readability';

export const picturesOf = ({ previewImages, previewImage }: ThemeItem): string[] =>
  previewImages?.length ? previewImages : previewImage ? [previewImage] : [];

/** A skin's texts in the student's language. A wallpaper has only its title from the other site. */
export const textsOf = (theme: ThemeItem, language: string) => ({
  name: resolveRemoteText(theme.name_i18n, language, theme.name),
  ...(theme.sourceType
    ? {
        description: translate('schedule.skinStore.wallpaperDescription', { page: theme.externalPage ?? 1 }),
        tags: [translate('schedule.skinStore.externalWallpaper'), translate('schedule.skinStore.phoneWallpaper')],
      }
    : {
        description: resolveRemoteText(theme.description_i18n, language, theme.description),
        tags: resolveRemoteArray(theme.tags_i18n, language, theme.tags),
      }),
});

/** Names and descriptions are found in any language, tags in the student's own. */
export function searchThemes(themes: ThemeItem[], text: string, language: string): ThemeItem[] {
  if (!text.trim()) return themes;
  const wanted = text.toLowerCase();
  return themes.filter((theme) =>
    [
      collectRemoteTextForSearch(theme.name_i18n, theme.name),
      collectRemoteTextForSearch(theme.description_i18n, theme.description),
      ...textsOf(theme, language).tags,
    ].some((place) => place.toLowerCase().includes(wanted)),
  );
}

const PLAIN_GRADIENT = ['#ffffff', '#f5f5f5'] as const;

/** The usual gradient is all but white; what is drawn small shows it so. */
export const getPreviewGradient = (preset: string | undefined) =>
  !preset || preset === 'default' || getGradientColors(preset) === getGradientColors('default')
    ? PLAIN_GRADIENT
    : getGradientColors(preset);

/** What a card lies on until its picture is there. */
export const getCardBackground = ({ tableBackgroundType, gradientPreset, tableBackgroundColor }: ThemeConfig = {}): string =>
  tableBackgroundType === 'gradient' ? getPreviewGradient(gradientPreset)[0] : tableBackgroundColor || '#ffffff';

const DARK_TEXT = '#1f2937';

const hexColor = (color: string | undefined): string | undefined => {
  const written = color && (color.startsWith('#') ? color : `#${color}`);
  return written && /^#[\da-f]{6}$/i.test(written) ? written : undefined;
};

const within = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/** The colours of a timetable drawn small. */
export function getPreviewColors(config: ThemeConfig) {
  const text = hexColor(config.courseTextColor) ?? DARK_TEXT;
  return {
    text,
    header: hexColor(config.headerTextColor) ?? text,
    block: applyAlphaToColor(text, within(config.courseItemAlpha ?? 0.8, 0.2, 0.92)),
  };
}

/** The same for the look that a student is about to offer, while it changes. */
export function getSubmissionColors(config: ThemeConfig, isDark: boolean) {
  const text = hexColor(config.courseTextColor) ?? (isDark ? '#ffffff' : DARK_TEXT);
  const block = config.courseTextColor ? hexColor(config.courseTextColor) : undefined;
  return {
    text,
    header: text,
    block: applyAlphaToColor(block ?? '#1677FF', within(config.courseItemAlpha ?? 0.8, 0.18, 0.92)),
  };
}
