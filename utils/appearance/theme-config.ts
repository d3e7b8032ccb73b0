import { scheduleApi } from '@/api/schedule';
import type { ThemeConfig } from '@/api/themes';
import { saved } from '@/utils/http/saved';
import type { LocalTableSettings } from '@/utils/schedule-storage';
import { createStore } from '@/utils/shell/store';
import { stored } from '@/utils/storage/stored';
import { isClockTime } from '@/utils/timetable/breaks';
import {
  DEFAULT_SCHEDULE_DISPLAY_SETTINGS as USUAL,
  getOtherWeekCourseCompatibilitySettings,
  resolveOtherWeekCourseDisplayMode,
  type DisplaySettings,
} from '@/utils/timetable/display-settings';
import { withValues } from '@/utils/timetable/loading';
import { sendUnsent, settleSettings } from '@/utils/timetable/unsent';
import { keepingDays } from '@/utils/timetable/weekend';

const BACKGROUND_TYPES: readonly unknown[] = ['gradient', 'color', 'image', 'video'] satisfies DisplaySettings['tableBackgroundType'][];
const isAddress = (value: unknown) => value === '' || /^https?:\/\//i.test(String(value));
const isPart = (value: unknown) => Number(value) >= 0 && Number(value) <= 1;
/** As the settings offer them: a timetable in giant letters is none. */
const isTextSize = (value: unknown) => Number(value) >= 0.5 && Number(value) <= 2;

/** What more than its type a value has to be. */
const KINDS: { [Key in keyof DisplaySettings]?: (value: unknown) => boolean } = {
  tableBackgroundType: (value) => BACKGROUND_TYPES.includes(value),
  tableBackgroundImage: isAddress,
  tableBackgroundVideo: isAddress,
  morningStudyStartTime: isClockTime,
  morningStudyEndTime: isClockTime,
  courseItemAlpha: isPart,
  itemTextSize: isTextSize,
  roomTextSize: isTextSize,
  teacherTextSize: isTextSize,
};

/** Some skins write their colours without the sign in front; the previews know both forms. */
const withSign = (value: unknown) => (/^[\da-f]{6}$/i.test(String(value)) ? `#${value}` : value);

/** Students send skins in: only display settings are taken from them, each of its own kind. */
export function pickThemeConfig(config: object): ThemeConfig {
  const given = config as Record<string, unknown>;
  const keys = (Object.keys(USUAL) as (keyof DisplaySettings)[]).filter((key) => {
    const value = given[key];
    return typeof value === typeof USUAL[key] && !Number.isNaN(value) && (KINDS[key]?.(value) ?? true);
  });
  return Object.fromEntries(keys.map((key) => [key, key.endsWith('Color') ? withSign(given[key]) : given[key]]));
}

/** What a skin says only half is completed, as the timetable reads it. */
export function normalizeThemeConfig(config: ThemeConfig): ThemeConfig {
  const setsOtherWeeks = 'otherWeekCourseDisplayMode' in config || 'showOtherWeekCourse' in config;
  return {
    ...config,
    ...(setsOtherWeeks && getOtherWeekCourseCompatibilitySettings(resolveOtherWeekCourseDisplayMode(config))),
    ...(!config.headerTextColor && config.courseTextColor && { headerTextColor: config.courseTextColor }),
  };
}

/** Sent again beneath the skin's own settings. */
const CARRIED_OVER = [
  'showSat', 'showSun', 'otherWeekCourseDisplayMode', 'showOtherWeekCourse', 'showTeacher', 'showRoom', 'roomTextSize',
  'teacherTextSize', 'courseItemHeight', 'showTableDashedLine', 'tableDashedLineColor', 'tableName', 'semester', 'startDate',
  'maxWeek', 'weekStartsOn', 'note', 'showTableNote', 'showLunchBreak', 'showMorningStudy', 'morningStudyStartTime',
  'morningStudyEndTime', 'showEveningStudy',
] as const satisfies (keyof LocalTableSettings)[];

async function readCarriedOver(tableId: string): Promise<LocalTableSettings> {
  try {
    const { data } = await saved(scheduleApi.getConfig(tableId));
    const config: LocalTableSettings = data ?? {};
    return withValues(Object.fromEntries(CARRIED_OVER.map((key) => [key, config[key]])));
  } catch (error) {
    console.warn('获取当前课表配置失败:', error);
    return {};
  }
}

/** What was put on last, and which table wears it: its settings may lie open beneath the store. */
export const lastSkin = createStore<{ tableId?: string; look: ThemeConfig }>({ look: {} });

/** Puts a look on a table; false when there is none. Nothing changes here before the server agrees. */
export async function saveThemeConfigToSchedule(config: ThemeConfig, tableId: string | null): Promise<boolean> {
  if (!tableId) return false;
  // What the student changed without a connection belongs to the settings that are carried over.
  await sendUnsent();
  const look = await keepingDays(tableId, normalizeThemeConfig(pickThemeConfig(config)));
  await settleSettings(tableId, async () => {
    await saved(scheduleApi.updateConfig(tableId, { ...(await readCarriedOver(tableId)), ...look }));
    return look;
  });
  await stored.shouldRefreshSchedule.set('true');
  lastSkin.set({ tableId, look });
  return true;
}
