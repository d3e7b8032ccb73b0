import { saveThemeConfigToSchedule } from '@/utils/appearance/theme-config';
import { isExternalThemeId, materializeExternalWallpaper, readWallpaper, readWallpaperPage } from '@/utils/appearance/wallpapers';
import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';
import { saved, savedList } from '@/utils/http/saved';
import { stored } from '@/utils/storage/stored';
import type { DisplaySettings } from '@/utils/timetable/display-settings';
import { scheduleApi } from './schedule';

/** What a skin changes; the settings that it lacks stay as they are. */
export type ThemeConfig = Partial<DisplaySettings>;

/** A skin of our server's, or a wallpaper of another site's. */
export interface ThemeItem {
  /** Begins with "external:" for a wallpaper. */
  _id: string;
  name: string;
  name_i18n?: Record<string, string>;
  description?: string;
  description_i18n?: Record<string, string>;
  tags?: string[];
  tags_i18n?: Record<string, string[]>;
  previewImage?: string;
  previewImages?: string[];
  author?: string;
  /** How often it was put on. */
  downloads?: number;
  isDefault?: boolean;
  isActive?: boolean;
  config?: ThemeConfig;

  sourceType?: 'external_wallpaper';
  sourceProvider?: string;
  detailUrl?: string;
  externalPage?: number;
  articleId?: string;
  originalImageUrl?: string;
  mobileImageUrl?: string;
}

/** A page of the wallpaper site's list. */
export interface ExternalThemePage {
  list: ThemeItem[];
  page: number;
  hasMore: boolean;
  sourceProvider: string;
  sourceUrl: string;
}

/** A student's own look, offered to everybody. */
export interface ThemeSubmission {
  name: string;
  description: string;
  previewImages: string[];
  config: ThemeConfig;
  tags: string[];
}

export const themesApi = {
  getActiveThemes: () => savedList(request.get<ThemeItem[] | undefined>('/api/themes/active')),
  getExternalThemes: readWallpaperPage,
  getTheme,
  applyTheme,
  getCurrentThemeId,
  getCurrentTheme: async () => {
    const id = await stored.userSkinId.get();
    return id ? getTheme(id) : undefined;
  },
  submitTheme: async (submission: ThemeSubmission) =>
    (await saved(request.post<ThemeItem | undefined>('/api/themes/submit', submission))).data,
};

async function getTheme(id: string): Promise<ThemeItem | undefined> {
  if (isExternalThemeId(id)) return readWallpaper(id);
  return (await saved(request.get<ThemeItem | undefined>(path`/api/themes/${id}`))).data ?? undefined;
}

let lastOne: Promise<unknown> = Promise.resolve();

/**
 * Puts a skin on a table, the current one unless another is named, above any that was chosen before. Never fails: false
 * leaves the timetable as it was.
 */
function applyTheme(themeOrId: ThemeItem | string, tableId?: string): Promise<boolean> {
  const isApplied = putOn(themeOrId, lastOne, tableId);
  lastOne = isApplied;
  return isApplied;
}

async function putOn(themeOrId: ThemeItem | string, earlier: Promise<unknown>, givenId?: string): Promise<boolean> {
  try {
    // A wallpaper takes its time, in which the student may turn to another timetable.
    const tableId = givenId ?? (await stored.currentTableId.get());
    const theme = await findTheme(themeOrId);
    if (!theme?.config) return false;
    const isWallpaper = isExternalThemeId(theme._id);
    const config = isWallpaper ? await materializeExternalWallpaper(theme) : theme.config;
    if (!isWallpaper) await saved(request.post(path`/api/themes/${theme._id}/downloads`, {}));
    await earlier;
    return await saveThemeConfigToSchedule(config, tableId);
  } catch (error) {
    console.warn('应用皮肤失败:', error);
    return false;
  }
}

/** A skin may have changed since the screen loaded it; a wallpaper's picture is known. */
async function findTheme(theme: ThemeItem | string): Promise<ThemeItem | undefined> {
  if (typeof theme === 'string') return getTheme(theme);
  const { _id, previewImage, originalImageUrl, mobileImageUrl } = theme;
  const isKnown = (isExternalThemeId(_id) && previewImage) || originalImageUrl || mobileImageUrl;
  return isKnown ? theme : getTheme(_id);
}

/** "custom" for a table with a picture or a video of its own. */
async function getCurrentThemeId(): Promise<'custom' | undefined> {
  const tableId = await stored.currentTableId.get();
  if (!tableId) return undefined;
  try {
    const { data } = await scheduleApi.getConfig(tableId);
    return data?.tableBackgroundImage || data?.tableBackgroundVideo ? 'custom' : undefined;
  } catch (error) {
    console.warn('获取当前皮肤失败:', error);
    return undefined;
  }
}
